import { waitFor } from '@testing-library/react-native';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { globalQuibs } from '@/api/cache/globalCaches';
import { trackError } from '@/errors/trackError';
import { renderWithApi } from '@/testing/renderWithApi';
import { useNotificationsForTab } from './notificationsForTab';
import { removeAggNotification } from './removeAggNotification';

jest.mock('@/errors/trackError');

const type = 'channel-role-invite';
const itemsOf = (ids: string) => [...ids].map(id => ({ id }));
const group = (ids: string, totalItemCount: number, kind = type) => ({
  id: 'group',
  type: kind,
  totalItemCount,
  previewItems: itemsOf(ids),
});
const pagesOf = (notifications: object[]) => ({ pages: [{ result: { notifications } }], pageParams: [null] });

test.each([
  ['its only item', group('a', 1), []],
  ['one of its preview items', group('bac', 10), [group('bc', 9)]],
  ['its only preview item', group('a', 5), [group('', 4)]],
  ['an item beyond its preview', group('bc', 3), [group('bc', 3)]],
  ['an item of another type', group('a', 1, 'follow'), [group('a', 1, 'follow')]],
])('removing from a group %s', (_, before, after) => {
  const queryClient = createQueryClient();
  const tabKeys = ['all', 'channels'].map(tab => ['notificationsForTab', tab]);
  const listKey = ['notificationsInGroup', type, 'group'];
  for (const key of tabKeys) queryClient.setQueryData(key, pagesOf([before]));
  queryClient.setQueryData(listKey, pagesOf(itemsOf('bca')));

  removeAggNotification(queryClient, { type, id: 'a' });
  for (const key of tabKeys) expect(queryClient.getQueryData(key)).toEqual(pagesOf(after));
  expect(queryClient.getQueryData(listKey)).toEqual(pagesOf(itemsOf('bc')));
});

test('a page updates its quibs, and is shown even if the last-checked time cannot be set', async () => {
  const quib = { hash: '0x1', author: { zun: 1 }, text: 'gm', reactions: { count: 3 } };
  const { result, queryClient } = await renderWithApi(
    () => useNotificationsForTab({ tab: 'all', setLastCheckedTimestamp: true }),
    {
      'GET /v1/notifications-for-tab': {
        body: {
          result: { notifications: [{ ...group('a', 1), previewItems: [{ id: 'a', content: { quib } }] }] },
        },
      },
      'PUT /v2/set-last-checked-timestamp': { status: 400 },
    },
  );
  await waitFor(() => expect(result.current?.flatData).toHaveLength(1));
  expect(globalQuibs.read(queryClient, quib)).toEqual(quib);
  await waitFor(() => expect(trackError).toHaveBeenCalledTimes(1));
});
