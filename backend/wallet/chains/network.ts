import { type Address, encodeFunctionData, parseEventLogs } from 'viem';
import type { Context } from '../../core/backend';
import { found, HttpError } from '../../core/handler';
import { defineState, type State } from '../../core/state';
import { type Asset, coinOf } from '../assets';
import { type Chain, type Controls, type MinedTransaction, startChain } from './chain';
import { exchange, exchangeAbi, operator } from './contracts';
import { credit, installContracts } from './genesis';

type Grant = { holder: Address; asset: Asset; units: bigint };

/** The chains of one backend. A node starts when its chain is first asked for, and ends with the state. */
export const networkOf = defineState(
  () => ({
    /** Each resolves once its chain has caught up with the grants. */
    chains: new Map<number, Promise<Chain>>(),
    nodes: [] as Promise<Chain>[],
    /** Balances that wait for the next use of their chain. */
    grants: new Set<Grant>(),
    /** By chain id: what happened before the backend started. */
    pasts: new Map<number, (chain: Chain) => Promise<void>>(),
    controls: { isHeld: false, revertNext: false } as Controls,
    isClosed: false,
  }),
  network => {
    network.isClosed = true;
    return Promise.allSettled(network.nodes.map(async node => (await node).stop()));
  },
);

/** Gives an address some of an asset, without starting its chain. */
export const grant = (state: State, holder: Address, asset: Asset, units: bigint) =>
  void networkOf(state).grants.add({ holder, asset, units });

/** Pays out, on the other chain, the swaps that buy there. */
const relay = async (context: Context, chainId: number, { logs }: MinedTransaction) => {
  for (const { address, args } of parseEventLogs({ abi: exchangeAbi, eventName: 'Swapped', logs })) {
    if (address !== exchange || Number(args.buyChainId) === chainId) continue;
    const data = encodeFunctionData({
      abi: exchangeAbi,
      functionName: 'deliver',
      args: [args.taker, args.bought, args.proceeds],
    });
    await (await chainOf(context, Number(args.buyChainId))).send({ from: operator, to: exchange, data });
  }
};

export const applyGrants = async (state: State, chain: Chain) => {
  const { grants } = networkOf(state);
  for (const entry of grants) {
    if (entry.asset.chainId !== chain.id) continue;
    grants.delete(entry);
    await credit(chain, entry.holder, entry.asset.address, entry.units);
  }
  return chain;
};

const launch = async (context: Context, id: number) => {
  const { state, settings } = context;
  const { nodes, controls, pasts } = networkOf(state);
  const node = startChain({
    id,
    controls,
    blockTakes: settings.blockTakes,
    onMined: transaction => relay(context, id, transaction),
    onError: error => settings.log(`Chain ${id} failed: ${error}`),
  });
  nodes.push(node);
  const chain = await node.catch(error => {
    settings.log(`Chain ${id} could not start, so wallets won't work on it: ${error.message.split('\n')[0]}`);
    throw new HttpError(503, 'chain_unavailable');
  });
  await installContracts(chain);
  await pasts.get(id)?.(chain);
  await chain.mineWith([]);
  return chain;
};

/** A chain, started if need be, with everything granted so far. */
export const chainOf = async (context: Context, id: number): Promise<Chain> => {
  found(coinOf(id), 'chain');
  const { chains, isClosed } = networkOf(context.state);
  if (isClosed) throw new HttpError(503, 'chain_unavailable');
  const ready = (chains.get(id) ?? launch(context, id)).then(chain => applyGrants(context.state, chain));
  chains.set(id, ready);
  return ready;
};

/** The chains on which anybody can hold anything: those that run, and those with balances waiting. */
export const chainsInUse = (context: Context) => {
  const { chains, grants } = networkOf(context.state);
  const ids = new Set([...chains.keys(), ...[...grants].map(({ asset }) => asset.chainId)]);
  return Promise.all([...ids].map(id => chainOf(context, id)));
};
