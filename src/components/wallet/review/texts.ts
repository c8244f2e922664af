import type { AssetMetadata, NumberOrText, WalletPosition } from '@/api/records/Wallet';
import { formatDecimal } from '@/utilities/dollars';
import { cutText } from '@/utilities/text';
import { findChainById, findChainDefinition } from '@/wallet/chains';
import type { FeeEstimate } from '@/wallet/fees/estimateGas';
import { isHex } from '@/wallet/hex';
import { type ReviewedRequest, saltedChainOf } from '@/wallet/review/readRequest';
import { decodeMessage, toMessageBytes } from '@/wallet/review/signInMessage';
import { formatTokenFloat } from '@/wallet/tokenAmounts';

/** Characters that can't be seen, that reorder the ones around them, or that pile up over the lines above. */
const unreadable = /(?![\t\n\r])[\p{Cc}\uFFFD\u202A-\u202E\u2066-\u2069]|\p{M}(?<=\p{M}{9})/gu;

/** A name from outside, in one line. */
export const shortened = (name: string, length: number) => {
  const text = name.replace(unreadable, '\uFFFD').replace(/\s+/g, ' ');
  return text.length > length ? `${cutText(text, length)}...` : text;
};

/** The backend's key for a chain; empty for an unknown one. */
export const getChainFromChainId = (chainId: number) => findChainById(chainId)?.key ?? '';

export const nativeSymbolOf = (chainId: number) =>
  findChainDefinition(chainId)?.nativeCurrency.symbol ?? 'ETH';

export const assetLabel = (asset: AssetMetadata | undefined, chainId: number) => {
  if (asset?.assetType === 'NATIVE') return nativeSymbolOf(chainId);
  if (asset?.assetType === 'NFT') return 'NFT';
  return asset?.symbol ? shortened(asset.symbol, 10) : '??? ';
};

const maxDomainLength = 32;

/** Never shortens the last two labels: they say who is really asking. */
export const shortenDomain = (domain: string) => {
  const labels = domain.split('.');
  if (domain.length <= maxDomainLength || labels.length < 3) return domain;
  const base = labels.slice(-2).join('.');
  const rest = labels.slice(0, -2).join('.');
  const kept = Math.trunc((maxDomainLength - base.length) / 2);
  return kept > 0 ? `${rest.slice(0, kept)}...${rest.slice(-kept)}.${base}` : `...${base}`;
};

export const feeText = (
  { estimatedFeeUsd, estimatedFeeEth }: FeeEstimate,
  scannedUsd: number | undefined,
  chainId: number,
) => {
  if (estimatedFeeUsd) return formatDecimal(estimatedFeeUsd);
  if (estimatedFeeEth) return `${formatTokenFloat(estimatedFeeEth)} ${nativeSymbolOf(chainId)}`;
  return Number(scannedUsd) ? formatDecimal(Number(scannedUsd)) : 'Unknown';
};

/** With six decimals if they fit, and if they show it. */
export const balanceText = (amount: NumberOrText | undefined, symbol: string) => {
  const balance = Number(amount);
  if (!balance) return 'Unknown';
  const text = balance.toFixed(6);
  return `${text.length > 9 || !Number(text) ? formatTokenFloat(balance) : text} ${symbol}`;
};

export const nativeBalanceText = (positions: readonly WalletPosition[], chainId: number) => {
  const symbol = nativeSymbolOf(chainId);
  const chain = getChainFromChainId(chainId);
  return balanceText(
    positions.find(held => held.symbol === symbol && held.chain === chain)?.quantity.float,
    symbol,
  );
};

const lineBreak = /\r\n|[\n\r\u2028\u2029]/;

/** Spaces, and letters without a shape. */
const blank = /[\s\p{Cf}\p{Mn}\u115F\u1160\u2800\u3164\uFFA0]/u;
const longGap = new RegExp(`${blank.source}{100,}`, 'gu');
const blankLine = new RegExp(`^${blank.source}*$`, 'u');

/** Without the gaps that push the rest of a text out of sight. */
const withoutGaps = (text: string) =>
  text
    .replace(longGap, gap => (lineBreak.test(gap) ? '\n\n' : ' '))
    .split(lineBreak)
    .filter((line, index, lines) => !blankLine.test(line) || !blankLine.test(lines[index - 1] ?? ''))
    .join('\n');

/** The text of a personal message. Bytes that aren't text stay in hex. */
export const readableMessage = (message: string) => {
  const text = decodeMessage(message);
  if (isHex(message) && text.search(unreadable) !== -1) return message;
  return withoutGaps(text.replace(unreadable, '\uFFFD'));
};

/**
 * Exchanges take a signed fingerprint of an order, which has this length, for the order. A page can try orders until the
 * fingerprint of one passes for text, but hardly until it has none but these characters.
 */
export const mayBeFingerprint = (message: string) =>
  toMessageBytes(message).length === 66 && !/^[\w .,:!?'/+=-]+$/.test(decodeMessage(message));

/** Typed data that names no chain can be used on all of them. */
export const isValidEverywhere = (request: ReviewedRequest) =>
  request.method === 'eth_signTypedData_v4' &&
  JSON.parse(request.params[1]).domain.chainId === undefined &&
  saltedChainOf(request) === undefined;

/** A request as JSON. Of typed data, what matters to the signer comes first. */
export const requestText = (request: ReviewedRequest) => {
  if (request.method !== 'eth_signTypedData_v4') return JSON.stringify(request, null, 2);
  const { message, ...rest } = JSON.parse(request.params[1]);
  return withoutGaps(JSON.stringify({ message, ...rest }, null, 2).replace(unreadable, '\uFFFD'));
};

/** In characters. Phones can't draw much more in one piece, and browsers lay it out slowly. */
const maxPieceLength = 4000;
const maxLineLength = 3900;
/** What even an empty line counts for. */
const minLineLength = 40;

const linePart = new RegExp(`[^]{1,${maxLineLength}}(\\s|$)|[^]{1,${maxLineLength}}`, 'gu');

/** A long text as several, to be shown one below the other. */
export const piecesOf = (text: string) => {
  const pieces: string[][] = [];
  let room = 0;
  for (const line of text.split('\n').flatMap(whole => whole.match(linePart) ?? [''])) {
    const length = Math.max(line.length, minLineLength);
    if (length > room) {
      pieces.push([]);
      room = maxPieceLength;
    }
    pieces.at(-1)?.push(line);
    room -= length;
  }
  return pieces.map(lines => lines.join('\n'));
};
