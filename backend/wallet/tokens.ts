/*
 * Describes the listed assets to the app: as small embeds for links, as full records with market
 * figures, and with the people who hold them. The records build on the embeds, and the handlers
 * differ mainly in how they find an asset, by chain and address, by address alone or by ticker.
 * Holders are not stored anywhere here but worked out from the chain's history and balances at
 * each request.
 */
import type { Address } from 'viem';
import type { TokenEmbed } from '@/api/records/QuibEmbeds';
import { type CoinInfo, EIP7528_NATIVE_ASSET_ADDRESS, type TokenInfo } from '@/api/records/TokenInfo';
import { findChainByKey } from '@/wallet/chains';
import type { ViewerContext } from '../core/backend';
import { found, type Handlers, pageOf } from '../core/handler';
import { userRecord } from '../users/records';
import { findByUsername } from '../users/state';
import { webOrigin } from '../webOrigin';
import {
  type Asset,
  acorn,
  addressNamed,
  assets,
  chainKeyOf,
  ether,
  findAsset,
  isCoin,
  usdc,
} from './assets';
import { lower } from './chains/contracts';
import { chainOf } from './chains/network';
import { tokenTransfers } from './movements';
import { squirrels } from './seed';
import { walletOwners } from './wallets';

/**
 * Coins have no contract, so they go out under the conventional address of EIP-7528. The swap
 * intent below keeps the asset's own address instead, the one that findAsset is asked for.
 */
const addressOf = (asset: Asset) => (isCoin(asset) ? EIP7528_NATIVE_ASSET_ADDRESS : asset.address);

const embedOf = (asset: Asset): TokenEmbed => {
  const { chainId, address, symbol, iconUrl, price } = asset;
  return {
    ticker: symbol,
    chain: chainKeyOf(chainId),
    ca: addressOf(asset),
    imageUrl: iconUrl,
    swapIntent: price ? { buy: { address, chainId } } : undefined,
  };
};

const tokenRecord = ({ state, viewer }: ViewerContext, asset: Asset): TokenInfo => {
  const { chainId, address, name, decimals, price, market } = asset;
  const creator = asset.creator && findByUsername(state, asset.creator);
  // The market figures appear together or not at all, and need a price as well. With a supply of
  // 1000, of which 600 circulate, and a price of 2, marketCap is 1200 and fdv 2000.
  return {
    ...embedOf(asset),
    name,
    pair: addressNamed(`${chainId} ${address} pair`),
    decimals,
    priceUsd: price,
    creator: creator ? { user: userRecord(state, creator, viewer) } : undefined,
    ...(market &&
      price && {
        totalSupply: String(market.supply),
        marketCap: Math.round(market.circulating * price),
        fdv: Math.round(market.supply * price),
        liquidity: market.liquidity,
        priceChangePct: { h6: market.h6, h24: market.h24 },
      }),
  };
};

const tokens = assets.filter(asset => !isCoin(asset));

/** The token that a link to a contract address stands for. */
export const tokenEmbedAt = (url: string) => {
  const token = tokens.find(({ address }) => url.toLowerCase() === `${webOrigin}/~/ca/${address}`);
  return token && embedOf(token);
};

/** What an outside price site lists. */
const listedCoins = [ether, usdc, acorn].map(
  (asset): CoinInfo => ({
    ticker: asset.symbol,
    url: `https://prices.example/coins/${asset.symbol.toLowerCase()}`,
    imageUrl: asset.iconUrl,
    chain: chainKeyOf(asset.chainId),
    ca: addressOf(asset),
  }),
);

/**
 * An unknown chain key becomes chain 0, so it is answered in the same way as an unknown token.
 */
const assetAt = ({ chain, ca }: { chain: string; ca: string }) =>
  found(findAsset(findChainByKey(chain)?.id ?? 0, ca), 'token');

/** Largest first. */
const holdersOf = async (context: ViewerContext, token: Asset) => {
  const chain = await chainOf(context, token.chainId);
  // A token contract keeps balances but no list of holders, so everyone who ever received it is a
  // candidate, beside the known wallets. The Set below drops repeats.
  const recipients = (await chain.history())
    .flatMap(tokenTransfers)
    .flatMap(({ address, args }) => (address === token.address ? lower(args.to) : []));
  const candidates = new Set<Address>([...walletOwners(context.state).keys(), ...squirrels, ...recipients]);
  const balances = await chain.inTurn(() =>
    Promise.all(
      [...candidates].map(async address => ({
        address,
        units: await chain.balanceOf(address, token.address),
      })),
    ),
  );
  // People who have passed everything on are left out. Sorting needs just the sign of the
  // difference, which survives the conversion to Number.
  return balances.filter(({ units }) => units > 0n).sort((a, b) => Number(b.units - a.units));
};

export const tokenHandlers: Handlers = {
  getToken: context => ({ result: { token: tokenRecord(context, assetAt(context.input)) } }),

  scrapeContractAddress: context => {
    // Finding nothing is a normal answer here and leaves token undefined, while getToken hands a
    // miss to found.
    const token = tokens.find(({ address }) => address === lower(context.input.ca));
    return { result: { token: token && tokenRecord(context, token) } };
  },

  getTokenLinks: context => {
    const wanted = context.input.ticker.toLowerCase();
    // The ticker may also be a whole address, and several tokens can share one symbol.
    const matches = tokens.filter(({ symbol, address }) => [symbol.toLowerCase(), address].includes(wanted));
    return {
      result: {
        tokens: matches.map(token => tokenRecord(context, token)),
        coins: listedCoins.filter(({ ticker }) => ticker.toLowerCase() === wanted),
      },
    };
  },

  getTokenHolders: async context => {
    const { input, viewer, state } = context;
    const { page, next } = pageOf(await holdersOf(context, assetAt(input)), input);
    const holders = page.map(({ address, units }) => {
      const owner = walletOwners(state).get(address);
      return { address, quantity: String(units), user: owner && userRecord(state, owner, viewer) };
    });
    return { result: { holders }, next };
  },
};
