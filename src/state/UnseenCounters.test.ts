/*
 * Exercises the unseen counters against a mocked backend and an observer that stores the latest
 * state, as the React provider would. The cases cover badge notifications, merging of tabs and
 * feeds, malformed or failed input, and resets that overlap with a fetch. Most of them load a
 * starting state through a fetch, then apply stream updates or operations and compare the state or
 * the recorded badges.
 */
import type { UnseenCounts } from '@/api/records/Unseen';
import {
  type Backend,
  type BadgeCounts,
  nothingUnseen,
  UnseenCounters,
  type UnseenState,
} from './UnseenCounters';

const counts = {
  notificationsCount: 0,
  notificationTabs: [] as { tab: string; unseenCount: number }[],
  inboxCount: 0,
  channelFeeds: [] as { channelKey: string; hasNewItems: boolean }[],
  zintTransactionCount: 0,
};

const create = () => {
  let state: UnseenState = nothingUnseen;
  const badges: string[] = [];
  const backend = {
    fetchUnseen: jest.fn<ReturnType<Backend['fetchUnseen']>, []>(async () => ({ result: counts })),
    markAllNotificationsRead: jest.fn(async () => {}),
    markNotificationTabSeen: jest.fn(async () => {}),
    markAllZintTransactionsRead: jest.fn(async () => {}),
  };
  const observer = {
    onChange: jest.fn((next: UnseenState) => {
      state = next;
    }),
    onEmptyResponse: jest.fn(),
    onInboxChangedElsewhere: jest.fn(),
  };
  const counters = new UnseenCounters(backend, observer);
  // Each notification is recorded as notifications+inbox, so "3+2" means three notifications and
  // two inbox items.
  const addBadge = ({ notificationsCount, inboxCount }: BadgeCounts) =>
    badges.push(`${notificationsCount}+${inboxCount}`);
  const removeListener = counters.operations.registerBadgeCountListener(addBadge);
  // Queues one response and starts the fetch that takes it. The promise is returned, so a test can
  // act before awaiting it.
  const response = (result: Partial<typeof counts>) => {
    backend.fetchUnseen.mockResolvedValueOnce({ result: { ...counts, ...result } });
    return counters.operations.refreshUnseenStatus();
  };
  return { counters, backend, observer, badges, removeListener, response, getState: () => state };
};

test('every count that is set reaches the badge, changed or not', async () => {
  const { counters, badges, response, removeListener, observer } = create();
  await response({ notificationsCount: 3, inboxCount: 2 });
  // The two counts are set one after the other, so the listener also hears the state in between,
  // 3+0.
  expect(badges).toEqual(['3+0', '3+2']);

  counters.receiveUnseen('{"inboxCount":2}');
  expect(observer.onInboxChangedElsewhere).not.toHaveBeenCalled();
  counters.receiveUnseen('{"inboxCount":1,"unreadNotificationsCount":4}');
  expect(observer.onInboxChangedElsewhere).toHaveBeenCalledTimes(1);
  counters.operations.decreaseInboxCount();
  counters.operations.decreaseInboxCount();
  // The equal inbox count still notifies with 3+2. The second update sets notifications first,
  // giving 4+2 and then 4+1. The two decreases give 4+0 twice, because the count stops at zero.
  expect(badges.slice(2)).toEqual(['3+2', '4+2', '4+1', '4+0', '4+0']);

  removeListener();
  counters.operations.incrementInboxCount();
  // Two notifications from the fetch and five from the updates; the increment after the removal
  // adds none.
  expect(badges).toHaveLength(7);
});

test('tabs keep their order while they stay the same', async () => {
  const { counters, backend, response, getState } = create();
  // A capital letter stands for a tab with one unseen item and a small letter for one with none,
  // so "AbC" yields a and c.
  const tabs = (text: string) =>
    [...text].map(tab => ({ tab: tab.toLowerCase(), unseenCount: tab === tab.toLowerCase() ? 0 : 1 }));
  await response({ notificationTabs: tabs('AbC') });
  const held = getState().unseenNotificationTabs;
  await response({ notificationTabs: tabs('CAb') });
  // The same two tabs in another order must return the very same array, hence toBe instead of
  // toEqual.
  expect(getState().unseenNotificationTabs).toBe(held);

  counters.receiveTabUnseen({ tab: 'b', unseenNotificationsCount: 0 });
  counters.receiveTabUnseen({ tab: 'b', unseenNotificationsCount: 2 });
  counters.receiveTabUnseen({ tab: 'a', unseenNotificationsCount: 0 });
  // Starting from a, c: a zero for the absent b changes nothing, a count of 2 appends b, and a
  // zero for a removes it.
  expect(getState().unseenNotificationTabs).toEqual(['c', 'b']);

  counters.operations.resetNotificationTabUnseenStatus('c');
  expect(backend.markNotificationTabSeen).toHaveBeenCalledWith({ tab: 'c' });
  expect(getState().unseenNotificationTabs).toEqual(['b']);
});

test('feeds missing from an update are kept, and a no-op update causes no re-render', async () => {
  const { counters, observer, response, getState } = create();
  await response({ channelFeeds: [{ channelKey: 'memes', hasNewItems: true }] });
  counters.receiveUnseen('{"channelFeedsUnseenStatus":[{"channelKey":"art","hasNewItems":true}]}');
  expect([...getState().channelFeedsUnseenStatus.keys()]).toEqual(['memes', 'art']);

  counters.operations.resetFeedUnseenStatus('memes');
  expect(getState().channelFeedsUnseenStatus.get('memes')?.hasNewItems).toBe(false);

  // Clears the recorded calls, so that the check below covers only the three updates that follow:
  // a feed already reset, an unknown feed, and a status equal to the stored one.
  observer.onChange.mockClear();
  counters.operations.resetFeedUnseenStatus('memes');
  counters.operations.resetFeedUnseenStatus('unknown');
  await response({ channelFeeds: [{ channelKey: 'art', hasNewItems: true }] });
  expect(observer.onChange).not.toHaveBeenCalled();
});

test('a malformed update is ignored or triggers a refetch', async () => {
  const { counters, backend, observer, badges, response, getState } = create();
  await response({ notificationsCount: 3 });
  backend.fetchUnseen.mockResolvedValueOnce(null);
  await counters.operations.refreshUnseenStatus();
  expect(observer.onEmptyResponse).toHaveBeenCalledTimes(1);
  backend.fetchUnseen.mockRejectedValueOnce(new Error('offline'));
  await counters.operations.refreshUnseenStatus();
  // A response without any fields must leave the count at 3 instead of making it undefined.
  backend.fetchUnseen.mockResolvedValueOnce({ result: {} as UnseenCounts });
  await counters.operations.refreshUnseenStatus();
  expect(getState().notificationsCount).toBe(3);
  expect(badges.at(-1)).toBe('3+0');

  backend.fetchUnseen.mockClear();
  // Valid JSON that holds null is skipped, while broken JSON and a missing tab payload each cause
  // a fetch. Both fetches are called synchronously, so they can be counted without awaiting.
  counters.receiveUnseen('null');
  expect(backend.fetchUnseen).not.toHaveBeenCalled();
  counters.receiveUnseen('{"inbox');
  counters.receiveTabUnseen(undefined);
  expect(backend.fetchUnseen).toHaveBeenCalledTimes(2);
});

test('a reset is kept even if its request fails', async () => {
  const { counters, backend, response, getState } = create();
  await response({ notificationsCount: 3, zintTransactionCount: 2 });
  backend.markAllNotificationsRead.mockRejectedValueOnce(new Error('offline'));
  backend.markAllZintTransactionsRead.mockRejectedValueOnce(new Error('offline'));
  counters.operations.resetNotificationsCount();
  counters.operations.resetZintTransactionCount();
  expect(backend.markAllNotificationsRead).toHaveBeenCalledTimes(1);
  expect(backend.markAllZintTransactionsRead).toHaveBeenCalledTimes(1);
  // The zeros are set before the requests settle, and the rejections don't bring the old counts
  // back.
  expect(getState()).toMatchObject({ notificationsCount: 0, zintTransactionCount: 0 });
});

test('a response leaves alone what was reset while it was under way', async () => {
  const { counters, response, getState } = create();
  const unseen = {
    notificationsCount: 3,
    inboxCount: 2,
    notificationTabs: ['all', 'mentions'].map(tab => ({ tab, unseenCount: 1 })),
  };
  // Left pending on purpose: this fetch starts before any local change, so the resets below are
  // newer than its response.
  const outdated = response(unseen);
  counters.operations.resetNotificationsCount();
  counters.operations.resetNotificationTabUnseenStatus('all');
  await outdated;
  // The inbox count and the mentions tab were not touched locally, so they are still taken from
  // the outdated response.
  expect(getState()).toMatchObject({
    notificationsCount: 0,
    inboxCount: 2,
    unseenNotificationTabs: ['mentions'],
  });

  // This fetch starts after both resets, so its counts are accepted in full.
  await response(unseen);
  expect(getState()).toMatchObject({ notificationsCount: 3, unseenNotificationTabs: ['all', 'mentions'] });
});
