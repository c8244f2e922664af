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
import { findByNonce } from '@/wallet/transactions/followTransaction';
import { TransactionInDoubtError, wasAsleepSince } from '@/wallet/transactions/inDoubt';
import { type NodeError, readNodeError } from './nodeErrors';

type Request = EthereumProvider['request'];

const attempts = 3;
const defaultPause = 1000;
/** The chain's next transaction waits for this one. */
const longestRequest = 15_000;

/** Whether the node has a transaction. */
export const lookUp = async (request: Request, hash: Hex): Promise<'found' | 'not found' | 'no answer'> => {
  const looking = request({ method: 'eth_getTransactionByHash', params: [hash] });
  const found = await withTimeout(longestRequest, looking).catch(() => undefined);
  if (found === null) return 'not found';
  return (found as { hash?: unknown } | undefined)?.hash === hash ? 'found' : 'no answer';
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
 * `TransactionInDoubtError` means that nothing was sent: either each answer was a known refusal, or another transaction
 * has the nonce: a mined one, or the rival, which this one was to replace and didn't outbid. For a repeat, which only
 * prepares the next transaction, any with this nonce will do.
 */
export const broadcast = async (
  request: Request,
  signed: Hex,
  {
    pause = defaultPause,
    isRepeat = false,
    isUnwanted = (): boolean => false,
    rival,
  }: { pause?: number; isRepeat?: boolean; isUnwanted?: () => boolean; rival?: Hex } = {},
): Promise<Hex> => {
  const hash = keccak256(signed);
  const startedAt = Date.now();
  const answers: NodeError[] = [];
  const wasAlways = (answer: NodeError) => answers.every(other => other === answer);
  let cause: unknown;
  let lookedUp: Awaited<ReturnType<typeof lookUp>>;
  while (true) {
    try {
      const sending = request({ method: 'eth_sendRawTransaction', params: [signed] });
      if ((await withTimeout(longestRequest, sending)) === hash) return hash;
      cause = new Error('The node did not answer with the hash');
    } catch (error) {
      cause = error;
    }
    const answer = readNodeError(cause);
    if (isRepeat && answer !== 'refused' && answer !== 'unclear') return hash;
    answers.push(answer);
    lookedUp = await lookUp(request, hash);
    if (lookedUp === 'found') return hash;
    if (wasAlways('refused')) throw cause;
    if (answers.length === attempts) break;
    await sleep(pause);
    // Another try could outrun its cancellation, or pay hours after it was confirmed.
    if (isUnwanted() || wasAsleepSince(startedAt)) break;
  }

  if (lookedUp === 'not found') {
    // A node has only one transaction of each nonce.
    if (wasAlways('nonce taken') && rival && (await lookUp(request, rival)) === 'found') throw cause;
    const minedHash = await findMinedHash(request, signed);
    if (minedHash === hash || (minedHash && isRepeat)) return hash;
    // By an earlier payment or another device's, which the node that chose the nonce hadn't heard of.
    if (minedHash) throw new Error('Nonce too low: another transaction has used it', { cause });
  }
  throw new TransactionInDoubtError({ hash, nonce: parseTransaction(signed).nonce ?? 0 }, { cause });
};
