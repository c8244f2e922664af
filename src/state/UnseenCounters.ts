/*
 * Holds the unseen counts outside React and merges what arrives from fetches, stream messages and
 * the user's own actions. The state is replaced rather than mutated, and the observer hears of it
 * only when a field's value or identity differs, so the merge helpers return the current list or
 * map if nothing changed. Local changes are numbered, which lets a fetch response skip whatever
 * was changed after its request began. Badge listeners are separate from the observer and are told
 * even of unchanged counts.
 */
import type { ChannelFeedUnseenStatus, UnseenCounts } from '@/api/records/Unseen';

export type UnseenState = {
  notificationsCount: number;
  unseenNotificationTabs: readonly string[];
  inboxCount: number;
  channelFeedsUnseenStatus: ReadonlyMap<string, ChannelFeedUnseenStatus>;
  zintTransactionCount: number;
};

export type BadgeCounts = Pick<UnseenState, 'notificationsCount' | 'inboxCount'>;

export const nothingUnseen: UnseenState = {
  notificationsCount: 0,
  unseenNotificationTabs: [],
  inboxCount: 0,
  channelFeedsUnseenStatus: new Map(),
  zintTransactionCount: 0,
};

/** Keeps the current list and its order if the fetched tabs are the same. */
const mergeTabs = (current: readonly string[], fetched: UnseenCounts['notificationTabs'] = []) => {
  const tabs = fetched.filter(({ unseenCount }) => unseenCount > 0).map(({ tab }) => tab);
  // Equal length plus inclusion means the same tabs, provided none is repeated. With a, c held, a
  // fetched c, a keeps the held array, while c alone replaces it.
  return tabs.length === current.length && tabs.every(tab => current.includes(tab)) ? current : tabs;
};

/**
 * Feeds that an update doesn't mention are kept. A feed not yet known counts as changed, since
 * undefined differs from true and false, and is added at the end of the map.
 */
const mergeFeeds = (
  current: UnseenState['channelFeedsUnseenStatus'],
  updates: readonly ChannelFeedUnseenStatus[] = [],
) => {
  const changes = updates.filter(
    ({ channelKey, hasNewItems }) => current.get(channelKey)?.hasNewItems !== hasNewItems,
  );
  return changes.length === 0
    ? current
    : new Map([...current, ...changes.map(change => [change.channelKey, change] as const)]);
};

/** A counter update from the stream, which uses a different name for the first field. */
type UnseenStreamUpdate = {
  unreadNotificationsCount?: number;
  inboxCount?: number;
  channelFeedsUnseenStatus?: ChannelFeedUnseenStatus[];
  zintTransactionCount?: number;
};

type NotificationTabUnseenPayload = { tab?: string; unseenNotificationsCount?: number };

export type Backend = {
  /** Resolves to null or undefined if the response was empty. */
  fetchUnseen: () => Promise<{ result: UnseenCounts } | null | undefined>;
  markAllNotificationsRead: () => Promise<unknown>;
  markNotificationTabSeen: (seen: { tab: string }) => Promise<unknown>;
  markAllZintTransactionsRead: () => Promise<unknown>;
};

/**
 * The prefixes keep a tab and a feed of the same name apart.
 */
type Counter = keyof BadgeCounts | 'zintTransactionCount' | `tab:${string}` | `feed:${string}`;

type Observer = {
  onChange: (state: UnseenState) => void;
  onEmptyResponse: () => void;
  onInboxChangedElsewhere: () => void;
};

/** The unseen counts: polled periodically, updated by the stream in between, and reset when viewed. */
export class UnseenCounters {
  private state = nothingUnseen;
  /**
   * Counts up with each local change and is never reset, so a higher number means a later change.
   */
  private localChanges = 0;
  /** For each counter, the number of the last local change to it. */
  private readonly lastChanges = new Map<Counter, number>();
  private badgeListeners: readonly ((counts: BadgeCounts) => void)[] = [];

  constructor(
    private readonly backend: Backend,
    private readonly observer: Observer,
  ) {}

  /** The actions available to screens. */
  readonly operations = {
    // The listener is not called on registration, only when a badge count is next set. The
    // returned function removes it again.
    registerBadgeCountListener: (listener: (counts: BadgeCounts) => void) => {
      this.badgeListeners = [...this.badgeListeners, listener];
      return () => {
        this.badgeListeners = this.badgeListeners.filter(other => other !== listener);
      };
    },

    refreshUnseenStatus: async () => {
      // Read before the request is sent. If it is 4, a counter last changed as number 4 accepts
      // the response, and one changed as number 5 keeps its local value. A counter never changed
      // locally counts as 0 and accepts.
      const startedAt = this.localChanges;
      try {
        const response = await this.backend.fetchUnseen();
        if (!response) return this.observer.onEmptyResponse();
        this.receiveCounts(response.result, counter => (this.lastChanges.get(counter) ?? 0) <= startedAt);
      } catch {
        // Ignored: the next poll comes soon.
      }
    },

    resetNotificationsCount: () => {
      this.noteChange('notificationsCount');
      // Takes effect at once, without waiting for the backend.
      this.setBadgeCount({ notificationsCount: 0 });
      this.sendIgnoringErrors(this.backend.markAllNotificationsRead());
    },

    resetNotificationTabUnseenStatus: (tab: string) => {
      this.noteChange(`tab:${tab}`);
      this.removeTab(tab);
      this.sendIgnoringErrors(this.backend.markNotificationTabSeen({ tab }));
    },

    decreaseInboxCount: () => this.addToInboxCount(-1),

    incrementInboxCount: () => this.addToInboxCount(1),

    resetFeedUnseenStatus: (channelKey: string) => {
      // Noted even if the feed has nothing new, so that a response already under way can't flag it
      // afterwards.
      this.noteChange(`feed:${channelKey}`);
      const current = this.state.channelFeedsUnseenStatus;
      const status = current.get(channelKey);
      // Only a known feed with new items needs a change. Unlike the other resets, this one sends
      // no request.
      if (status?.hasNewItems)
        this.set({ channelFeedsUnseenStatus: mergeFeeds(current, [{ ...status, hasNewItems: false }]) });
    },

    resetZintTransactionCount: () => {
      this.noteChange('zintTransactionCount');
      this.set({ zintTransactionCount: 0 });
      this.sendIgnoringErrors(this.backend.markAllZintTransactionsRead());
    },
  };

  readonly receiveUnseen = (text: string | undefined) => {
    let update: UnseenStreamUpdate | null;
    try {
      update = JSON.parse(text ?? '');
    } catch {
      // Unreadable text still means that something may have changed, so the counts are fetched
      // instead.
      return void this.operations.refreshUnseenStatus();
    }
    // The text "null" parses without an error, but destructuring it would throw.
    if (!update) return;
    const { unreadNotificationsCount, inboxCount, channelFeedsUnseenStatus, zintTransactionCount } = update;
    if (unreadNotificationsCount !== undefined)
      this.setBadgeCount({ notificationsCount: unreadNotificationsCount });
    if (inboxCount !== undefined) {
      // Must be compared before the count is set. If the inbox is at 2, an incoming 2 merely
      // confirms it, while 1 means that it changed somewhere else and its contents need
      // refreshing.
      const hasChanged = inboxCount !== this.state.inboxCount;
      this.setBadgeCount({ inboxCount });
      if (hasChanged) this.observer.onInboxChangedElsewhere();
    }
    this.set({
      channelFeedsUnseenStatus: mergeFeeds(this.state.channelFeedsUnseenStatus, channelFeedsUnseenStatus),
      zintTransactionCount: zintTransactionCount ?? this.state.zintTransactionCount,
    });
  };

  readonly receiveTabUnseen = (payload: NotificationTabUnseenPayload | undefined) => {
    const { tab, unseenNotificationsCount = 0 } = payload ?? {};
    // Without a tab name there is nothing to update, so everything is fetched.
    if (!tab) return void this.operations.refreshUnseenStatus();
    const current = this.state.unseenNotificationTabs;
    // The number matters only as zero or more. A missing count is treated as zero and removes the
    // tab; a positive one appends the tab unless it is already listed.
    if (unseenNotificationsCount <= 0) this.removeTab(tab);
    else if (!current.includes(tab)) this.set({ unseenNotificationTabs: [...current, tab] });
  };

  /** A counter that was changed locally while the request was under way keeps its value. */
  private receiveCounts(counts: UnseenCounts, isCurrent: (counter: Counter) => boolean) {
    const { unseenNotificationTabs, channelFeedsUnseenStatus } = this.state;
    const { notificationTabs, channelFeeds } = counts;
    // A count that the response lacks stays, or the badge would be "NaN".
    const { notificationsCount, inboxCount, zintTransactionCount } = { ...this.state, ...counts };
    // Each count is set by its own call, so badge listeners are notified up to twice per response,
    // first with the new notifications count and the old inbox count.
    if (isCurrent('notificationsCount')) this.setBadgeCount({ notificationsCount });
    if (isCurrent('inboxCount')) this.setBadgeCount({ inboxCount });
    // A tab that was reset during the request is no longer listed, so the response can't bring it
    // back. If the stream has listed it again since, it passes the filter and stays. Spreading
    // false adds no key, which leaves the last count untouched.
    this.set({
      unseenNotificationTabs: mergeTabs(
        unseenNotificationTabs,
        notificationTabs?.filter(
          ({ tab }) => isCurrent(`tab:${tab}`) || unseenNotificationTabs.includes(tab),
        ),
      ),
      channelFeedsUnseenStatus: mergeFeeds(
        channelFeedsUnseenStatus,
        channelFeeds?.filter(({ channelKey }) => isCurrent(`feed:${channelKey}`)),
      ),
      ...(isCurrent('zintTransactionCount') && { zintTransactionCount }),
    });
  }

  private noteChange(counter: Counter) {
    // Incremented before it is stored, so the number is above the starting number of any fetch
    // under way.
    this.localChanges += 1;
    this.lastChanges.set(counter, this.localChanges);
  }

  private addToInboxCount(change: number) {
    this.noteChange('inboxCount');
    // Never goes below zero: decreasing 0 gives 0.
    this.setBadgeCount({ inboxCount: Math.max(0, this.state.inboxCount + change) });
  }

  private removeTab(tab: string) {
    const current = this.state.unseenNotificationTabs;
    // Filtering creates a new array, which would count as a change even if the tab was absent.
    if (current.includes(tab)) this.set({ unseenNotificationTabs: current.filter(other => other !== tab) });
  }

  /** Notifies even if the count is unchanged, because a push notification may have changed the badge. */
  private setBadgeCount(change: Partial<BadgeCounts>) {
    // Comes first, so that the listeners receive the new counts.
    this.set(change);
    const { notificationsCount, inboxCount } = this.state;
    for (const listener of this.badgeListeners) listener({ notificationsCount, inboxCount });
  }

  private set(changes: Partial<UnseenState>) {
    // Fields are compared by identity, so a new array or map with equal contents would count as a
    // change.
    const next = { ...this.state, ...changes };
    const hasChanged = Object.keys(changes).some(
      key => next[key as keyof UnseenState] !== this.state[key as keyof UnseenState],
    );
    if (!hasChanged) return;
    // Stored before the observer is told, so that a call back into the counters works from the new
    // state.
    this.state = next;
    this.observer.onChange(next);
  }

  /** Errors are ignored: if the request is lost, the next fetch restores the count. */
  private sendIgnoringErrors(request: Promise<unknown>) {
    // Without a handler, a failed request would surface as an unhandled rejection.
    request.catch(() => {});
  }
}
