/*
 * Answers what a wallet holds: positions, their total, a chain's coin, and collectibles. Balances
 * are read from the chains in use at the time of the request, while collectibles are worked out by
 * going through the transfers in the base chain's history. Asking for the portfolio also has a
 * side effect: enough coin on base schedules a reward for the wallet's owner.
 */
import { type Address, parseEther } from 'viem';
import type { WalletPosition } from '@/api/records/Wallet';
import type { Context } from '../core/backend';
import { found, type Handlers, pageOf } from '../core/handler';
import { defineState } from '../core/state';
import type { Person } from '../users/state';
import { amountOf, assetsOn, base, chainKeyOf, coinOf, dollarsOf, isCoin } from './assets';
import type { Chain } from './chains/chain';
import { chainOf, chainsInUse } from './chains/network';
import { collectibleTransfers } from './movements';
import { requireAddress, walletOwners } from './wallets';

const rewardsFundingEther = '0.001';

/**
 * An entry stays after its timer has fired, which is what keeps a person from being scheduled
 * twice. Clearing the timers with the state stops a late one from changing a person of a backend
 * that has ended.
 */
const comingRewards = defineState(
  () => new Map<Person, NodeJS.Timeout>(),
  timers => timers.forEach(clearTimeout),
);

/** Gives the owner of a funded wallet the profile outline, a while after the funds were first seen. */
const reward = ({ state, settings }: Context, address: string) => {
  const owner = walletOwners(state).get(requireAddress(address));
  if (!owner || comingRewards(state).has(owner)) return;
  const grant = () => {
    owner.earlyWalletAdopter = true;
  };
  // Without unref, a pending reward would keep the process alive.
  comingRewards(state).set(owner, setTimeout(grant, settings.rewardTakes).unref());
};

/** The service ends its wallet lists with this cursor instead of none. */
export const walletPageOf = <Item>(items: Item[], paging: { cursor?: string; limit?: number }) => {
  // The default steps in only where pageOf leaves `next` undefined, on a list with no further
  // page.
  const { page, next = { cursor: 'e30' } } = pageOf(items, paging);
  return { page, next };
};

const positionsOn = async (chain: Chain, holder: Address) => {
  const balances = await Promise.all(
    assetsOn(chain.id).map(async asset => ({ asset, units: await chain.balanceOf(holder, asset.address) })),
  );
  return balances
    .filter(({ units }) => units > 0n)
    .map(({ asset, units }): WalletPosition => {
      // The id contains the address even for a coin, but the address field is left out for it.
      // getWalletPortfolio relies on that gap to find the coin.
      const { address, symbol, name, decimals, price, iconUrl } = asset;
      return {
        id: `${chain.id}:${address}`,
        chain: chainKeyOf(chain.id),
        address: isCoin(asset) ? undefined : address,
        symbol,
        name,
        decimals,
        price,
        iconUrl,
        quantity: { int: String(units), float: Number(amountOf(asset, units)) },
        value: dollarsOf(asset, units),
      };
    });
};

/** Most valuable first. */
const positionsOf = async (context: Context, address: string) => {
  const holder = requireAddress(address);
  const chains = await chainsInUse(context);
  // One turn covers all balances of a chain, so no block can be mined between two of them and
  // show, say, a swap's cost without its proceeds.
  const positions = await Promise.all(chains.map(chain => chain.inTurn(() => positionsOn(chain, holder))));
  return positions.flat().sort((a, b) => (b.value ?? 0) - (a.value ?? 0));
};

/** The last transfer of each collectible, where it went to this address. */
const collectiblesOf = async (context: Context, address: string) => {
  const holder = requireAddress(address);
  const history = await (await chainOf(context, base)).history();
  const transfers = history.flatMap(transaction => collectibleTransfers(base, transaction));
  // A later transfer overwrites an earlier one under the same key, so history has to run from
  // oldest to newest. If a piece is minted to A and then sent to B, only the transfer to B
  // remains, and A no longer holds it. The key keeps the place of its first transfer, so pieces
  // are listed by when they first appeared.
  const latest = new Map(
    transfers.map(transfer => [`${transfer.collection.address} ${transfer.nft.tokenId}`, transfer]),
  );
  return [...latest.values()].filter(({ to }) => to === holder);
};

export const holdingHandlers: Handlers = {
  getWalletPositions: async context => ({
    result: { positions: await positionsOf(context, context.input.address) },
  }),

  getWalletPortfolio: async context => {
    const positions = await positionsOf(context, context.input.address);
    const funds = positions.find(({ chain, address }) => chain === chainKeyOf(base) && !address);
    // Compared in the coin's smallest units, where 0.001 is 10^15, to avoid rounding. Exactly that
    // amount is enough, and a wallet without the coin counts as 0.
    const metRewardsFundingCriteria = BigInt(funds?.quantity.int ?? 0) >= parseEther(rewardsFundingEther);
    if (metRewardsFundingCriteria) reward(context, context.input.address);
    return {
      result: {
        totalBalance: positions.reduce((total, { value = 0 }) => total + value, 0),
        metRewardsFundingCriteria,
        rewardsFundingEther,
      },
    };
  },

  getWalletChainNativeAsset: ({ input }) => {
    const { symbol, decimals = 18, price = 0 } = found(coinOf(input.chainId), 'chain');
    return { result: { symbol, decimals, price } };
  },

  getWalletNftCollections: async context => {
    // The Set removes duplicates by object identity. That works because each transfer carries the
    // very object from the shared collections list, not a copy.
    const held = new Set(
      (await collectiblesOf(context, context.input.address)).map(({ collection }) => collection),
    );
    const collections = [...held]
      .reverse()
      .map(({ address, name, pictures }) => ({ collectionId: address, name, iconUrl: pictures[0] }));
    return { result: { collections } };
  },

  getWalletNfts: async context => {
    const { input } = context;
    const held = await collectiblesOf(context, input.address);
    const nfts = held.flatMap(({ collection, nft }) =>
      collection.address === input.collectionId ? nft : [],
    );
    const { page, next } = walletPageOf(nfts, input);
    return { result: { nfts: page }, next };
  },
};
