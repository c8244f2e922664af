/*
 * Previews a wallet action: a verdict on the addresses it mentions and, for a transaction, what it
 * would move and cost. Other actions get the verdict alone, without starting a chain. A
 * transaction is tried on the node in steps, from balance to gas estimate to trace, and the traced
 * logs pass through movementsOf to become the account's changes. Missing funds and reverts are
 * returned as results instead of failing the request.
 */
import { type Address, type Hex, isHex, toHex } from 'viem';
import type { ScanAction, ScanRequest, TransactionScanResult } from '@/api/records/Wallet';
import { findChainById } from '@/wallet/chains';
import type { Context } from '../core/backend';
import { found, type Handlers, HttpError } from '../core/handler';
import { amountOf, coinOf, collections, dollarsOf, findAsset } from './assets';
import { RpcError } from './chains/anvil';
import type { Call, Chain } from './chains/chain';
import { exchange, maliciousAddress, permit2, suspiciousAddress } from './chains/contracts';
import { chainOf } from './chains/network';
import { type Effects, metadataOf, movementsOf, stateChangesOf } from './movements';
import { requireAddress } from './wallets';

type Trace = { logs?: Effects['logs']; calls?: Trace[]; error?: string };
type SendParameters = Extract<ScanAction, { method: 'eth_sendTransaction' }>['params'];

/**
 * The first match wins, so the graver verdict has to stay first for an action that mentions both
 * addresses.
 */
const verdicts = [
  {
    address: maliciousAddress,
    type: 'MALICIOUS',
    description: 'This address is known for draining wallets.',
  },
  { address: suspiciousAddress, type: 'WARNING', description: 'This address was reported by other people.' },
];

/** A listed address counts anywhere in the action: as the recipient, in call data or in typed data. */
const validate = (action: ScanAction) => {
  const text = JSON.stringify(action).toLowerCase();
  // The "0x" is cut off because call data holds an address as padded digits without a prefix. The
  // text is in lower case, so listed addresses must be too.
  const { type = 'BENIGN', description = '' } =
    verdicts.find(({ address }) => text.includes(address.slice(2))) ?? {};
  return { type, description };
};

const contractNameOf = (chainId: number, address: Address) =>
  ({ [exchange]: 'Local Exchange', [permit2]: 'Permit2' })[address as string] ??
  (findAsset(chainId, address) ?? collections.find(collection => collection.address === address))?.name;

const readCall = (account: string, { to, data, value }: SendParameters): Call => {
  // Empty fields pass as absent. A bare "0x" passes as well, but BigInt would throw on it, so it
  // is read as zero below.
  if (![data, value].every(field => !field || isHex(field))) throw new HttpError(400, 'invalid_action');
  return {
    from: requireAddress(account),
    to: to ? requireAddress(to) : undefined,
    data: (data || '0x') as Hex,
    value: value && value !== '0x' ? BigInt(value) : 0n,
  };
};

/**
 * A failed call takes the logs of its nested calls with it, since a revert undoes those too.
 * Within a call, its own logs come before those of its nested calls, whatever order they were
 * emitted in.
 */
const logsOf = ({ logs = [], calls = [], error }: Trace): Effects['logs'] =>
  error ? [] : [...logs, ...calls.flatMap(logsOf)];

/** Runs the call on the chain without keeping its effects. */
const simulate = async (chain: Chain, call: Call, blockNumber?: number): Promise<TransactionScanResult> => {
  const { from, value = 0n } = call;
  const block = blockNumber === undefined ? 'latest' : toHex(blockNumber);
  // JSON has no bigint, and nodes expect quantities as hex.
  const request = { ...call, value: toHex(value) };
  const coin = found(coinOf(chain.id), 'chain');
  const balance = BigInt(await chain.rpc<Hex>('eth_getBalance', [from, block]));
  const insufficientFunds = {
    error: {
      type: 'INSUFFICIENT_FUNDS',
      message: 'The account cannot pay for this transaction.',
      details: { address: from, currentBalance: amountOf(coin, balance), assetMetadata: metadataOf(coin) },
    },
  };
  // Checked before estimating, so a value that is too large is reported as missing funds, whatever
  // the node would make of it.
  if (value > balance) return insufficientFunds;

  const fee =
    BigInt(await chain.rpc<Hex>('eth_estimateGas', [request, block])) * (await chain.client.getGasPrice());
  // Sending the entire balance passes the first check but fails here, as nothing is left for gas.
  if (value + fee > balance) return insufficientFunds;

  // Without withLog the trace holds calls but no logs, and token movements would be missed.
  const tracer = { tracer: 'callTracer', tracerConfig: { withLog: true } };
  const logs = logsOf(await chain.rpc<Trace>('debug_traceCall', [request, block, tracer]));
  return {
    stateChanges: stateChangesOf(from, movementsOf(chain.id, { ...call, logs })),
    gasEstimation: { usdPrice: dollarsOf(coin, fee) },
  };
};

const asScanError = (error: unknown): TransactionScanResult => {
  // Only the node's own errors say something about the transaction. Others, such as an HttpError,
  // carry on to the caller.
  if (!(error instanceof RpcError)) throw error;
  return { error: { type: 'TRANSACTION_REVERTED', message: error.message } };
};

export const scanAction = async (
  context: Context,
  { account, chainId, action, blockNumber }: Omit<ScanRequest, 'domain'>,
): Promise<TransactionScanResult> => {
  if (!coinOf(chainId)) throw new HttpError(400, 'unsupported_chain');
  const validation = validate(action);
  if (action.method !== 'eth_sendTransaction') return { validation };

  const call = readCall(account, action.params);
  const chain = await chainOf(context, chainId);
  // getCode gives undefined for an address without code, which marks it as an account. A call
  // without `to` creates a contract, so it counts as neither.
  const details = {
    networkName: findChainById(chainId)?.name,
    targetIsAccount: !!call.to && !(await chain.client.getCode({ address: call.to })),
    contractName: call.to && contractNameOf(chainId, call.to),
  };
  // The whole simulation takes a single turn, so that balance, estimate and trace all see the same
  // state of the chain.
  const outcome = await chain.inTurn(() => simulate(chain, call, blockNumber)).catch(asScanError);
  return { validation, details, ...outcome };
};

export const scanHandlers: Handlers = {
  walletEvmScanAction: async context => ({ result: await scanAction(context, context.input) }),
};
