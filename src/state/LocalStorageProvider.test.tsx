/*
 * Fills the storage with persisted queries and one plain item, then renders the provider and
 * checks the single action that monitoring receives.
 */
import { render, waitFor } from '@testing-library/react-native';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { persistQueryClient } from '@/api/cache/PersistedCacheProvider';
import { monitoring } from '@/platform/monitoring';
import { setItem } from '@/storage/items';
import { LocalStorageProvider } from './LocalStorageProvider';

test('monitoring gets the kinds of stored items, but no search terms', async () => {
  const queryClient = createQueryClient();
  const persisted = persistQueryClient(queryClient);
  await persisted.restored;
  // Two emails give two entries of the same kind, yet one server-data key is expected below:
  // without their details they are duplicates.
  for (const email of ['ann@mail.example', 'ben@mail.example'])
    queryClient.setQueryData(['lookupOnboardingState', email], {});
  // The provider reads the keys when it mounts, so the entries must be written by then.
  await persisted.flush();
  await setItem({ key: 'version', value: 1 });

  const startAction = jest.spyOn(monitoring, 'startAction');
  await render(<LocalStorageProvider />);
  await waitFor(() => expect(startAction).toHaveBeenCalled());
  expect(startAction.mock.calls).toEqual([
    ['storage_keys', { keys: [expect.stringMatching(/^server-data-\d+$/), 'version'] }],
  ]);
});
