import {
  createPublicClient,
  custom,
  type Hex,
  recoverTransactionAddress,
  type TransactionSerialized,
} from 'viem';
import { keccak256, parseTransaction } from 'viem/utils';
import { sleep } from '@/utilities/scheduling';
import { withTimeout } from '@/utilities/withTimeout';
import type { EthereumProvider } from '@/wallet/adapter';
import { errorCodeOf, ProviderErrorCode } from '@/wallet/providerErrors';
import { findByNonce } from '@/wallet/transactions/followTransaction';
import { TransactionInDoubtError } from '@/wallet/transactions/inDoubt';

type Request = EthereumProvider['request'];

/**
 * "refused": not taken. "failed": the request is over, but may have been taken. "unanswered": it may yet arrive.
 * "outdated": the nonce is used, maybe by this very transaction.
 */
type Failure = 'refused' | 'failed' | 'unanswered' | 'outdated';

const attempts = 3;
const defaultPause = 1000;
/** The chain's next transaction waits for this one. */
const longestRequest = 15_000;

/** What a node says of a transaction that it has. The node that is asked next may not know it yet. */
const isWaiting = /already (known|imported|exists)|known transaction/i;

export const isNonceUsed = (error: unknown): boolean =>
  error instanceof Error && (/nonce too low/i.test(error.message) || isNonceUsed(error.cause));

const classify = (error: unknown): Failure => {
  if (!(error instanceof Error)) return 'unanswered';
  if (isWaiting.test(error.message)) return 'unanswered';
  if (isNonceUsed(error)) return 'outdated';
  const status = 'status' in error && typeof error.status === 'number' ? error.status : undefined;
  if (status === 408 || status === 504) return 'unanswered';
  if (status) return status >= 400 && status < 500 ? 'refused' : 'failed';
  const code = errorCodeOf(error);
  if (code === ProviderErrorCode.Internal) return 'failed';
  return code !== undefined && code <= -32000 ? 'refused' : classify(error.cause);
};

/** Undefined when the node can't be asked. */
const isKnown = async (request: Request, hash: Hex) => {
  const found = await request({ method: 'eth_getTransactionByHash', params: [hash] }).catch(() => undefined);
  if (found === null) return false;
  return (found as { hash?: unknown } | undefined)?.hash === hash || undefined;
};

/** The hash of the mined transaction that has used the nonce. Undefined when the node can't tell. */
const findMinedHash = async (request: Request, signed: Hex) => {
  const find = async () => {
    const reader = createPublicClient({ transport: custom({ request }, { retryCount: 0 }) });
    const serializedTransaction = signed as TransactionSerialized;
    const from = await recoverTransactionAddress({ serializedTransaction });
    return (await findByNonce(reader, from, parseTransaction(signed).nonce ?? 0))?.hash;
  };
  return withTimeout(longestRequest, find()).catch(() => undefined);
};

/**
 * Hands a signed transaction to a node, and resolves to its hash. A failed request doesn't mean that the node hasn't
 * got it, so this asks, and sends the same bytes again, which can't pay twice. Any rejection other than a
 * `TransactionInDoubtError` means that nothing was sent.
 *
 * A nonce that was free before, and is used now, most likely is by this transaction: requests are also repeated further
 * down, which hides that the first one got through.
 */
export const broadcast = async (
  ask: Request,
  signed: Hex,
  { hadFreeNonce = false, pause = defaultPause } = {},
): Promise<Hex> => {
  const request: Request = args => withTimeout(longestRequest, ask(args));
  const hash = keccak256(signed);
  const failures: Failure[] = [];
  for (;;) {
    let cause: unknown = new Error('The node did not answer with the hash');
    try {
      if ((await request({ method: 'eth_sendRawTransaction', params: [signed] })) === hash) return hash;
      failures.push('failed');
    } catch (error) {
      cause = error;
      failures.push(classify(error));
    }
    const known = await isKnown(request, hash);
    if (known) return hash;
    if (failures.every(failure => failure === 'refused')) throw cause;
    if (failures.length === attempts) {
      const minedHash = known === false && (await findMinedHash(request, signed));
      if (minedHash === hash) return hash;
      // By an earlier payment or another device's, which the node that chose the nonce hadn't heard of.
      if (minedHash) throw new Error('Nonce too low: another transaction has used it', { cause });
      const mayBeMined = failures.includes('outdated') && (hadFreeNonce || failures.includes('failed'));
      if (known === false && !mayBeMined && !failures.includes('unanswered')) throw cause;
      throw new TransactionInDoubtError({ hash, nonce: parseTransaction(signed).nonce ?? 0 }, { cause });
    }
    await sleep(pause);
  }
};
