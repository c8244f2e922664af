import { type Address, type Hex, toHex } from 'viem';
import type { Route } from '../../core/area';
import type { Context } from '../../core/backend';
import { dispatchWith } from '../../core/dispatch';
import { HttpError } from '../../core/handler';
import { authenticate } from '../../signIn/custody';
import { chainIds } from '../assets';
import { RpcError } from './anvil';
import type { Chain } from './chain';
import { chainOf } from './network';

type RpcRequest = { id?: unknown; method?: string; params?: unknown[] };

/** Anything else is unknown, as on a public node: above all the node's own switches. */
const allowed =
  /^eth_(blockNumber|gasPrice|maxPriorityFeePerGas|feeHistory|estimateGas|call|sendRawTransaction|get(Balance|Code|Logs|StorageAt|BlockBy(Number|Hash)|Transaction(Count|ByHash|Receipt)))$/;

/** The node would estimate a plain transfer from an empty account; public nodes refuse. */
const requireFunds = async (chain: Chain, [call, , overrides]: unknown[]) => {
  const { from, value } = (call ?? {}) as { from?: Address; value?: Hex };
  if (from && value && !overrides && BigInt(value) > (await chain.balanceOf(from)))
    throw new RpcError({ code: -32000, message: 'insufficient funds for transfer' });
};

const call = async (context: Context, chainId: number, { method = '', params = [] }: RpcRequest) => {
  if (method === 'eth_chainId') return toHex(chainId);
  if (method === 'net_version') return String(chainId);
  if (!allowed.test(method)) throw new RpcError({ code: -32601, message: 'Method not found' });
  const chain = await chainOf(context, chainId);
  if (method === 'eth_sendRawTransaction') return chain.sendRaw(params[0] as Hex);
  if (method === 'eth_estimateGas') {
    await requireFunds(chain, params);
    // As on public nodes. This one would count on waiting transactions, which may yet be replaced.
    params[1] ??= 'latest';
  }
  // Not while a block is being mined, when a contract may be swapped for one that reverts.
  return chain.inTurn(() => chain.rpc(method, params));
};

const respond = async (context: Context, chainId: number, request: RpcRequest) => {
  const envelope = { jsonrpc: '2.0', id: request.id };
  try {
    return { ...envelope, result: await call(context, chainId, request) };
  } catch (error) {
    if (error instanceof HttpError) throw error;
    const details = error instanceof RpcError ? error.details : { code: -32603, message: String(error) };
    return { ...envelope, error: details };
  }
};

const proxy =
  (chainId: number): Route =>
  context =>
    dispatchWith(context, context, (body: RpcRequest | RpcRequest[]) => {
      authenticate(context.state, { headers: context.request.headers, origin: context.url.origin });
      return Array.isArray(body)
        ? Promise.all(body.map(request => respond(context, chainId, request)))
        : respond(context, chainId, body);
    });

export const proxyRoutes = Object.fromEntries(chainIds.map(id => [`POST /${id}/eth-rpc`, proxy(id)]));
