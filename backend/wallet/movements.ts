/*
 * Turns calls and their event logs into movements: an asset passing from one address to another,
 * with amount and dollar value. What really happened is read from the logs, and what a failed call
 * was after is read from its data, since a revert leaves no logs. stateChangesOf then narrows
 * movements to one account's view. Addresses are lowercased on the way, so they can be compared
 * with ===.
 */
import { type Address, decodeFunctionData, erc20Abi, parseEventLogs, zeroAddress } from 'viem';
import type { AssetMetadata, StateChange } from '@/api/records/Wallet';
import { type Asset, amountOf, collections, dollarsOf, findAsset, isCoin } from './assets';
import type { Call, MinedTransaction } from './chains/chain';
import { collectibleAbi, exchange, exchangeAbi, lower } from './chains/contracts';

export type Effects = Call & Pick<MinedTransaction, 'logs'>;

/** An asset changing hands. */
export type Movement = { from: Address; to: Address; change: Omit<StateChange, 'direction'> };

export const metadataOf = (asset: Asset): AssetMetadata => ({
  assetType: isCoin(asset) ? 'NATIVE' : 'ERC20',
  symbol: asset.symbol,
  name: asset.name,
  assetLogoUrl: asset.iconUrl,
});

const move = (chainId: number, token: Address, units: bigint, from: Address, to: Address): Movement[] => {
  const asset = findAsset(chainId, token);
  // Unknown tokens and zero amounts give no movement, so callers can pass in every transfer, and
  // the value of a call that sends no coin, without checking first.
  if (!asset || units === 0n) return [];
  const change = {
    value: amountOf(asset, units),
    usdPrice: dollarsOf(asset, units),
    assetMetadata: metadataOf(asset),
  };
  return [{ from: lower(from), to: lower(to), change }];
};

export const collectibleTransfers = (chainId: number, { logs }: Pick<Effects, 'logs'>) =>
  parseEventLogs({ abi: collectibleAbi, logs }).flatMap(({ address, args: { from, to, tokenId } }) => {
    // Any contract can emit an event of this shape, so only logs from a known collection on this
    // chain count.
    const collection = collections.find(known => known.chainId === chainId && known.address === address);
    if (!collection) return [];
    const { name, pictures, floor } = collection;
    // Pictures repeat in a cycle starting at token 1. With three pictures, token 4 gives (4 - 1) %
    // 3 = 0, the first one again.
    const imageUrl = pictures[Number(tokenId - 1n) % pictures.length];
    const nft = {
      name: `${name} #${tokenId}`,
      imageUrl,
      chainId,
      tokenId: String(tokenId),
      usdPrice: floor,
      collection: { name },
    };
    return [{ from: lower(from), to: lower(to), collection, nft }];
  });

/**
 * Covers every contract that emits this event, so callers must check the address themselves, as
 * move does by looking up the asset.
 */
export const tokenTransfers = ({ logs }: Pick<Effects, 'logs'>) =>
  parseEventLogs({ abi: erc20Abi, eventName: 'Transfer', logs });

/** What a call and its logs say has moved. A swap is told as its two sides, also when one is on another chain. */
export const movementsOf = (chainId: number, effects: Effects): Movement[] => {
  const { from, to = zeroAddress, value = 0n, logs } = effects;
  const trades = parseEventLogs({ abi: exchangeAbi, logs }).filter(({ address }) => address === exchange);
  // The coin and token transfers in the same transaction are the inner workings of the trade.
  // Reporting them as well would count both sides twice, so a trade replaces everything below.
  if (trades.length) {
    return trades.flatMap(({ eventName, args }) =>
      eventName === 'Delivered'
        ? move(chainId, args.token, args.amount, exchange, args.to)
        : [
            ...move(chainId, args.sold, args.amount, args.taker, exchange),
            ...move(Number(args.buyChainId), args.bought, args.proceeds, exchange, args.taker),
          ],
    );
  }
  return [
    ...move(chainId, zeroAddress, value, from, to),
    ...tokenTransfers(effects).flatMap(({ address, args }) =>
      move(chainId, address, args.value, args.from, args.to),
    ),
    ...collectibleTransfers(chainId, effects).map(({ nft, ...transfer }) => ({
      from: transfer.from,
      to: transfer.to,
      change: {
        value: 1,
        usdPrice: nft.usdPrice,
        assetMetadata: { assetType: 'NFT', name: nft.name, assetLogoUrl: nft.imageUrl },
      },
    })),
  ];
};

/**
 * The account must be in lower case to match. A transfer to oneself yields both an OUT and an IN.
 */
export const stateChangesOf = (account: Address, movements: Movement[]): StateChange[] =>
  movements.flatMap(({ from, to, change }) => [
    ...(from === account ? [{ direction: 'OUT' as const, ...change }] : []),
    ...(to === account ? [{ direction: 'IN' as const, ...change }] : []),
  ]);

/** What a failed call was meant to move, as far as its data tells. */
export const intendedMovementsOf = (chainId: number, call: Call): Movement[] => {
  const { from, to = zeroAddress, value = 0n } = call;
  const decoded = decodeCall(call);
  // For a token transfer, `to` is the token's contract, and the real recipient is the first
  // argument.
  if (decoded?.functionName === 'transfer') return move(chainId, to, decoded.args[1], from, decoded.args[0]);
  // Whatever is not a swap either, such as an approval or a plain payment, is judged by the coin
  // it sends, which may be nothing.
  if (decoded?.functionName !== 'swap') return move(chainId, zeroAddress, value, from, to);
  const [sold, amount, buyChainId, bought, proceeds] = decoded.args;
  return [...move(chainId, sold, amount, from, to), ...move(Number(buyChainId), bought, proceeds, to, from)];
};

/** Undefined for anything but a token's or the exchange's functions. */
export const decodeCall = ({ data = '0x' }: Call) => {
  try {
    // Throws when the selector is in neither ABI and also on empty data, so a plain coin transfer
    // ends up as undefined too.
    return decodeFunctionData({ abi: [...erc20Abi, ...exchangeAbi], data });
  } catch {
    return undefined;
  }
};
