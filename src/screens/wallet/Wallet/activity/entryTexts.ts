/*
 * Turns wallet activity into the short texts of a list row: what happened, with whom or with which
 * token, and how much moved. A backend entry goes through changesOf, and its first, gained and
 * spent changes feed both the name and the amount lines. A transaction that is known only on the
 * device has no such changes, so its texts come from the metadata saved with it.
 */
import type { ActivityEntry, NumberOrText, StateChange } from '@/api/records/Wallet';
import { formatEthAddress } from '@/utilities/text';
import type { PendingTransaction } from '@/wallet/pendingTransactions';
import { formatTokenFloat } from '@/wallet/tokenAmounts';

/**
 * The pending text stands first and the finished one second, because getTypeText picks them by
 * index.
 */
const typeTexts = new Map([
  ['swap', ['Swapping', 'Swapped']],
  ['send', ['Sending', 'Sent']],
  ['receive', ['Receiving', 'Received']],
  ['approve', ['Approving', 'Approved']],
  ['mint', ['Minting', 'Minted']],
  ['burn', ['Burning', 'Burned']],
]);

export const getTypeText = (type: string, status: string) => {
  const capitalized = type.charAt(0).toUpperCase() + type.slice(1);
  if (status === 'failed') return `${capitalized} failed`;
  // A type missing from the map reads the same while pending and afterwards: 'wrap' gives Wrap in
  // both cases.
  return typeTexts.get(type)?.[status === 'pending' ? 0 : 1] ?? capitalized;
};

const formatValue = (amount: NumberOrText) => {
  const value = Number(amount);
  // NaN is falsy too, so an amount that isn't a number also shows as 0.
  if (!value) return '0';
  if (value < 0.001) return value.toFixed(4);
  const text = formatTokenFloat(value);
  // Only whole numbers with a text of more than nine characters change to exponents, the way
  // 12000000000 would become 1.2e+10.
  return Number.isInteger(value) && text.length > 9 ? value.toExponential() : text;
};

/**
 * The dots come on top of the limit, so a cut name is up to 27 characters long by default.
 */
const truncateString = (text: string | undefined, limit = 24) =>
  text && text.length > limit ? `${text.slice(0, limit)}...` : (text ?? '');

export const isNft = (change: StateChange) => change.assetMetadata?.assetType === 'NFT';

/** The first change of all, and the first in each direction. */
export const changesOf = ({ stateChanges }: ActivityEntry) => ({
  first: stateChanges?.[0],
  gained: stateChanges?.find(({ direction }) => direction === 'IN'),
  spent: stateChanges?.find(({ direction }) => direction === 'OUT'),
});

export const getNameFromActivity = (entry: ActivityEntry) => {
  const { type, transaction } = entry;
  const { first, gained, spent } = changesOf(entry);
  if (!first) return 'Unknown';
  if (type === 'swap') {
    if (!spent || !gained) return 'Unknown Swap';
    // Each name gets 16 characters instead of 24, since two of them share the line.
    return [spent, gained].map(change => truncateString(change.assetMetadata?.name, 16)).join(' -> ');
  }
  // A sent or received NFT falls through to the last line and goes by its own name instead of the
  // other party's address.
  if (type === 'send' && !isNft(first)) return `To ${formatEthAddress(transaction.toAddress)}`;
  if (type === 'receive' && !isNft(first)) return `From ${formatEthAddress(transaction.fromAddress)}`;
  return truncateString(first.assetMetadata?.name);
};

export type AmountLine = { text: string; look: 'gain' | 'loss' | 'aside' };

const lineOf = (
  { status }: ActivityEntry,
  { direction, value, assetMetadata }: StateChange,
  lossLook: AmountLine['look'],
): AmountLine => {
  const amount = `${formatValue(value)} ${assetMetadata?.symbol ?? ''}`.trim();
  // A failed transaction moved nothing.
  if (status === 'failed') return { text: amount, look: 'aside' };
  return direction === 'IN' ? { text: `+${amount}`, look: 'gain' } : { text: `-${amount}`, look: lossLook };
};

export const amountLinesOf = (entry: ActivityEntry) => {
  const { type } = entry;
  const { first, gained, spent } = changesOf(entry);
  const isPayment = type === 'mint' || type === 'send';
  const isIncome = type === 'burn' || type === 'receive';
  // A mint or send is about what left the wallet, a burn or receive about what came in. The first
  // change stands in if that direction is missing.
  const shown = (isPayment && spent) || (isIncome && gained) || first;
  if (type === 'approve' || !shown || isNft(shown)) return [];
  if (type !== 'swap') return [lineOf(entry, shown, 'loss')];
  // The gained line comes first. The look passed here affects only the spent one, because lineOf
  // marks incoming changes as a gain regardless.
  return [gained, spent].flatMap(change => (change ? [lineOf(entry, change, 'aside')] : []));
};

/** The name line of a transaction that only this device knows of. */
export const pendingNameOf = (metadata: PendingTransaction['metadata'] | undefined) => {
  if (metadata?.type === 'misc') return metadata.context?.domain ?? '';
  if (metadata?.type === 'send') {
    const { target } = metadata;
    return `to ${target.type === 'user' ? target.zun : formatEthAddress(target.address)}`;
  }
  // Some quotes have no price, so its presence is tested before it is read.
  const price = metadata?.quote && 'price' in metadata.quote ? metadata.quote.price : undefined;
  if (metadata?.type === 'approve') return price?.sell.token.name ?? '';
  return price ? `${price.sell.token.name} -> ${price.buy.token.name}` : '';
};

/** Says what has become of a request that was cut off on its way, and isn't made again. */
export const lostTextOf = ({ metadata }: PendingTransaction) => {
  if (metadata.type === 'send') return "Your payment wasn't sent.";
  if (metadata.type !== 'misc') return "Your swap wasn't sent. Nothing was swapped.";
  const domain = metadata.context?.domain;
  return `A transaction${domain ? ` for ${domain}` : ''} wasn't sent.`;
};
