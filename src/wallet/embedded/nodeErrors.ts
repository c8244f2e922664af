import { isUserRejection } from '@/wallet/providerErrors';

/**
 * What nodes say of a transaction that they haven't taken and never will as it is. Anything else leaves it in doubt:
 * nodes of layer-2 chains report a timeout for transactions that are on their way.
 */
const refusals = [
  // The balance.
  /insufficient ?(funds|balance)|(not|doesn't have|does not have) enough (funds|balance)|out ?of ?funds|lack ?of ?fund|overdraft/,
  /exceeds (the )?((transaction )?sender )?(account )?balance/,
  // The price.
  /\bunderpriced|fee ?too ?low|(gas ?price|priority fee) (is )?(too low|below)|(fee per gas|fee cap) (is )?(less|lower) than/,
  /priority fee per gas (is )?(higher|greater|exceeds)|tip higher than fee cap|higher than 2\^256/,
  /exceeds the configured cap|transaction fee cap exceeded/,
  // The gas limit.
  /intrinsic gas|gas uint64 overflow|insufficient gas for floor data|gas ?limit ?exceeded/,
  /exceeds (the )?(block|maximum|max)( transaction)? gas limit|gas limit (is )?too high/,
  // The transaction itself.
  /\brlp: |typed transaction too short|failed to decode signed transaction|negative value|oversized data/,
  /transaction type (is )?not (supported|valid)|notsupportedtxtype|invalid sender|invalid (transaction )?signature/,
  /invalid transaction v, r, s|(invalid|wrong|incorrect) chain ?id|only replay-protected|init ?code size/,
  /sender ?(is )?(not an eoa|contract)|nonce has max value/,
];

const duplicates = [/already[ _]?(known|imported|exists)|\bknown transaction|same hash|duplicate/];

/** The node has a transaction of the same nonce that pays no less. It may be this one with other fees. */
const takenNonces = [/replacement|could not replace|replaced by|same nonce/];

const usedNonces = [/nonce (is )?too low|\bold ?nonce|nonce is below|\bmined$/m];

/**
 * The node hasn't read the transaction. "Parse error" isn't one of them: a gateway may say so of the answer of the node
 * behind it, which has taken the transaction.
 */
const unreadCodes = [-32601, -32602];

const partsOf = (error: unknown): object[] => {
  if (typeof error !== 'object' || error === null) return [];
  const { cause, data } = error as { cause?: unknown; data?: unknown };
  return [error, ...partsOf(cause), ...partsOf(data)];
};

export type NodeError = 'refused' | 'duplicate' | 'nonce taken' | 'nonce used' | 'unclear';

/** Wallet kits and the client library wrap what the node has said in errors of their own. */
export const readNodeError = (error: unknown): NodeError => {
  const parts = partsOf(error) as { message?: unknown; code?: unknown }[];
  const text = parts.map(({ message }) => String(message).toLowerCase()).join('\n');
  const says = (patterns: RegExp[]) => patterns.some(pattern => pattern.test(text));
  // First, since "replacement transaction underpriced" is said of one's own earlier try.
  if (says(usedNonces)) return 'nonce used';
  if (says(duplicates)) return 'duplicate';
  if (says(takenNonces)) return 'nonce taken';
  const isUnread = parts.some(({ code }) => unreadCodes.includes(code as number));
  return isUnread || says(refusals) ? 'refused' : 'unclear';
};

/** Whether a wallet's failure leaves no doubt that nothing was paid. */
export const isSurelyUnpaid = (failure: unknown) =>
  isUserRejection(failure) || readNodeError(failure) === 'refused';
