/*
 * Reads signers, as a paged list or one at a time, and removes them through a key transaction.
 * Both removal writes go through `startRemoval`, which first looks for a key transaction already
 * noted for the public key, and otherwise sends the request and notes the id it returns.
 * `useKeyTransaction` reads that transaction and, once it has completed or failed, drops the note
 * and invalidates the cached data that depends on the key. The note and the idempotency key of a
 * paid removal share one name per public key.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { pagedFamily, recordFamily } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { Removal } from '@/api/operations/connectedApps';
import type { InputOf } from '@/api/operations/operations';
import { isUnsettled, runningPurchase, withIdempotencyKey } from '@/api/zints/withIdempotencyKey';
import { buildZintsOfferingKey } from '@/api/zints/zintsOffering';
import { buildZintTransactionsKey } from '@/api/zints/zintTransactions';

const signersFamily = pagedFamily({
  key: () => ['signers'],
  fetch: async ({ apiClient }, _: object, cursor) =>
    requireResult('getSigners', await apiClient.getSigners({ cursor, limit: 15 }), 'signers'),
  itemsOf: page => page.result.signers,
  idOf: ({ publicKey }) => publicKey,
});

export const { use: useSigners, useInvalidate: useInvalidateSigners } = signersFamily;

const signer = recordFamily({
  key: ({ publicKey }: Partial<InputOf<'getSigner'>>) => compactQueryKey(['signer', publicKey]),
  fetch: async ({ apiClient }, parameters: InputOf<'getSigner'>) =>
    requireResult('getSigner', await apiClient.getSigner(parameters), 'signer'),
});

export const { use: useSigner, useInvalidate: useInvalidateSigner } = signer;

export const { useFetch: useFetchSignerRemoveHash } = recordFamily({
  // The deadline is part of the key, so asking with a new deadline doesn't give back the hash
  // cached for an earlier one.
  key: ({ publicKey, deadline }: Partial<InputOf<'getSignerRemoveHash'>>) =>
    compactQueryKey(['signerRemoveHash', publicKey, deadline]),
  fetch: async ({ apiClient }, parameters: InputOf<'getSignerRemoveHash'>) =>
    requireResult('getSignerRemoveHash', await apiClient.getSignerRemoveHash(parameters), 'hash'),
  options: { persist: 'never' },
});

const keyTransactions = recordFamily({
  key: ({ keyTransactionId }: Partial<InputOf<'getKeyTransaction'>>) =>
    compactQueryKey(['keyTransaction', keyTransactionId]),
  fetch: async ({ apiClient }, parameters: InputOf<'getKeyTransaction'>) =>
    requireResult('getKeyTransaction', await apiClient.getKeyTransaction(parameters), 'keyTransaction'),
  options: { persist: 'never' },
});

const { use: useKeyTransactionQuery } = keyTransactions;

/**
 * The noted transaction, the idempotency key and `mayHavePaidToDisconnect` must all use this same
 * name, or a removal started by one would be unknown to the others. The key `0xab` gives
 * `disconnect-app:0xab`.
 */
const purchaseOf = (publicKey: string) => `disconnect-app:${publicKey}`;

const oneHour = 60 * 60 * 1000;

/**
 * Builds a new handle on each call. One handle notes an id and another finds or forgets it, so the
 * state has to belong to the name, not to the handle.
 */
const runningRemoval = (publicKey: string) => runningPurchase<string>(purchaseOf(publicKey), oneHour);

/** The key transaction of a removal whose end hasn't been shown yet. */
export const findRunningRemoval = (publicKey: string) => runningRemoval(publicKey).find();

const startRemoval = async (publicKey: string, send: () => Promise<{ keyTransactionId: string }>) => {
  const running = runningRemoval(publicKey);
  // The response to an earlier removal may have come while this one was being signed.
  const runningId = running.find();
  // Returns before `send` runs, so a removal already under way causes neither a second request nor
  // a second payment.
  if (runningId) return { keyTransactionId: runningId };
  const { keyTransactionId } = await send();
  // Reached only if `send` resolved. After a failed request no id is noted, and the next attempt
  // sends again.
  running.note(keyTransactionId);
  return { keyTransactionId };
};

/** Reads a key transaction, and refreshes what depends on the key once it has ended. */
export const useKeyTransaction: typeof useKeyTransactionQuery = (parameters, options) => {
  const queryClient = useQueryClient();
  const query = useKeyTransactionQuery(parameters, options);
  const { key: publicKey, completedAt, failedAt } = query.data.result.keyTransaction;
  // A failure counts as an end too. If its note stayed, the next attempt would get the failed
  // transaction's id back instead of sending a request.
  const hasEnded = !!(completedAt || failedAt);
  // Depends on the boolean rather than on the timestamps or the query data, so a refetch of a
  // transaction that has already ended doesn't invalidate everything again.
  useEffect(() => {
    if (!hasEnded) return;
    runningRemoval(publicKey).forget();
    for (const key of [signer.buildKey({ publicKey }), signersFamily.buildKey(), buildUserAppContextKey()])
      void invalidate(queryClient, key);
  }, [hasEnded, publicKey, queryClient]);
  return query;
};

export const useSimulateRemoveSignedKeyRequest = defineWrite({
  call: endpoint('simulateRemoveSignedKeyRequest'),
});

export const useRemoveSigner = defineWrite({
  call: ({ apiClient }, removal: Removal) =>
    startRemoval(
      removal.publicKey,
      async () =>
        requireResult('removeSigner', await apiClient.removeSigner(removal), 'keyTransactionId').result,
    ),
  // Covers the single signer only. The list of signers is invalidated in `useKeyTransaction`, when
  // the key transaction has ended.
  invalidates: ({ publicKey }) => [signer.buildKey({ publicKey })],
});

export const mayHavePaidToDisconnect = (publicKey: string) => isUnsettled(purchaseOf(publicKey));

export const usePayZintsAndDisconnectApp = defineWrite({
  // The idempotency key wraps the whole start, and the payment request is made only if
  // `startRemoval` finds no running removal.
  call: ({ apiClient }, input: Removal & { zintsOfferingToken: string }) =>
    withIdempotencyKey(purchaseOf(input.publicKey), zintsIdempotencyKey =>
      startRemoval(input.publicKey, async () => {
        const response = await apiClient.payZintsAndDisconnectApp({ ...input, zintsIdempotencyKey });
        return requireResult('payZintsAndDisconnectApp', response, 'keyTransactionId').result;
      }),
    ),
  invalidates: ({ publicKey }) => [
    signer.buildKey({ publicKey }),
    buildZintsOfferingKey(),
    buildZintTransactionsKey(),
  ],
  // The price may have changed since it was read.
  refetchesAfterFailure: true,
});
