/*
 * Checks which query entries reach the device's store and which come back at the next start.
 * Calling start again with a new client imitates a relaunch, because the store outlives the
 * client. Reads of the store flush first, so that they see changes whose write is still pending.
 */
import { QueryObserver, type QueryState } from '@tanstack/react-query';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';
import { asyncStore } from '@/platform/asyncStore';
import { createQueryClient } from './createQueryClient';
import { purgeQueries, recordFamily } from './family';
import { flushPersistedCache, persistQueryClient, shouldDehydrateQuery } from './PersistedCacheProvider';

// The delayed write of the cache would outlive the tests and keep Jest's worker from exiting.
jest.useFakeTimers({ advanceTimers: true });

const loaded = { status: 'success', data: {} };
const failedAgain = { status: 'error', data: {} };
const neverLoaded = { status: 'pending', data: undefined };

/**
 * A family registers its persistence when it is declared, apart from any query client, so the
 * setting outlasts the test that declares it.
 */
const declarePrivateFamily = (name: string) =>
  recordFamily({
    key: ({ id }: { id?: string }) => [name, id],
    fetch: async () => 'secret',
    options: { persist: 'never' },
  });

const messages = declarePrivateFamily('messages');

const start = async () => {
  const queryClient = createQueryClient();
  const { restored, flush } = persistQueryClient(queryClient);
  await restored;
  const readStore = async () => {
    await flush();
    // Joins all keys and values into one text, so a search covers the whole store.
    return JSON.stringify(await asyncStore.multiGet(await asyncStore.getAllKeys()));
  };
  return { queryClient, readStore };
};

// A failed refetch keeps its data but has the status 'error', which only a family persisted
// 'always' may store. The last row shows that 'messages' counts only as the first part of a key.
test.each([
  ['a loaded entry', ['feedItems', 'home'], loaded, true],
  ['an entry whose refetch failed', ['feedItems', 'home'], failedAgain, false],
  ['an entry that is still loading', ['feedItems', 'home'], neverLoaded, false],
  ['who is signed in, although the last refetch failed', buildOnboardingStateKey(), failedAgain, true],
  ['an empty onboarding state', buildOnboardingStateKey(), neverLoaded, false],
  ['a family that opts out', messages.buildKey({ id: 'a' }), loaded, false],
  ['a parameter named like that family', ['channel', 'messages'], loaded, true],
])('%s', (_, queryKey, state, isKept) => {
  expect(shouldDehydrateQuery({ queryKey, state: state as QueryState })).toBe(isKept);
});

test('the store holds only what may be persisted', async () => {
  const { queryClient, readStore } = await start();
  queryClient.setQueryData(['feedItems', 'home'], 'for everybody');
  queryClient.setQueryData(messages.buildKey({ id: 'a' }), 'for one alone');
  const stored = await readStore();
  expect(stored).toContain('for everybody');
  expect(stored).not.toContain('for one alone');
});

test.each(['before', 'after'])(
  'entries from an earlier build are dropped when their family opts out %s the restore',
  async when => {
    // The case's name doubles as the family's name, so neither case sees the other's registration.
    const queryKey = [when, 'a'];
    const earlier = await start();
    earlier.queryClient.setQueryData(queryKey, 'left over');
    expect(await earlier.readStore()).toContain('left over');

    if (when === 'before') declarePrivateFamily(when);
    const { queryClient, readStore } = await start();
    // The entry is already restored here, so the declaration itself must lead to its removal.
    if (when === 'after') declarePrivateFamily(when);
    expect(queryClient.getQueryData(queryKey)).toBeUndefined();
    expect(await readStore()).not.toContain('left over');
  },
);

test('an entry that is purged while in use is gone from the next start once the cache is flushed', async () => {
  const queryKey = ['highlightedChannels'];
  const { queryClient, readStore } = await start();
  queryClient.setQueryData(queryKey, 'the former default feed');
  // The observer keeps the entry in use during the purge; being disabled, it never fetches a
  // replacement.
  const unsubscribe = new QueryObserver(queryClient, { queryKey, enabled: false }).subscribe(() => {});
  expect(await readStore()).toContain('the former default feed');

  // The flush starts without waiting for the purge to finish.
  await Promise.all([purgeQueries(queryClient, queryKey), flushPersistedCache(queryClient)]);
  expect((await start()).queryClient.getQueryData(queryKey)).toBeUndefined();
  unsubscribe();
});
