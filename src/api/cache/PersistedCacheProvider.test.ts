import type { QueryState } from '@tanstack/react-query';
import { asyncStore } from '@/platform/asyncStore';
import { createQueryClient } from './createQueryClient';
import { persistQueryClient, shouldDehydrateQuery } from './PersistedCacheProvider';

const loaded = { status: 'success', data: {} };
const failedAgain = { status: 'error', data: {} };
const neverLoaded = { status: 'pending', data: undefined };

test.each([
  ['what was loaded', ['feedItems', 'home'], loaded, true],
  ['what failed to load again', ['feedItems', 'home'], failedAgain, false],
  ['what is still loading', ['feedItems', 'home'], neverLoaded, false],
  ['who is signed in, although the last look failed', ['onboardingState'], failedAgain, true],
  ['nothing known of who is signed in', ['onboardingState'], neverLoaded, false],
  ['private messages', ['directQuibConversationMessages', 'a'], loaded, false],
  ['a list that must not be old', ['channel', 'channelUsersForManagement'], loaded, false],
  ['what is only named alike', ['channelUsersForManagementHints'], loaded, true],
])('%s', (_, queryKey, state, isKept) => {
  expect(shouldDehydrateQuery({ queryKey, state: state as QueryState })).toBe(isKept);
});

test('of all that is cached, the store holds what may be kept', async () => {
  const queryClient = createQueryClient();
  const persisted = persistQueryClient(queryClient);
  await persisted.restored;
  queryClient.setQueryData(['feedItems', 'home'], 'for everybody');
  queryClient.setQueryData(['directQuibConversationMessages', 'a'], 'for one alone');
  await persisted.flush();
  const stored = JSON.stringify(await asyncStore.multiGet(await asyncStore.getAllKeys()));
  expect(stored).toContain('for everybody');
  expect(stored).not.toContain('for one alone');
});
