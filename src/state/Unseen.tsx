/*
 * Connects the unseen counters to React for the signed-in account. One UnseenCounters instance per
 * mounted provider does the counting; timers, stream recovery and stream messages feed it, and it
 * hands each new state back through setState. Screens read the state and call the operations
 * through one context, while feeds use a narrower one nested inside it. Without a signed-in user
 * neither provider is mounted, and the context defaults apply.
 */
import { type PropsWithChildren, useEffect, useState } from 'react';
import { useCurrentUser } from '@/account/signedIn';
import { useFamilyTools } from '@/api/cache/family';
import { refreshInboxTop } from '@/api/directQuibs/inbox';
import {
  useFetchUnseen,
  useMarkAllNotificationsRead,
  useMarkAllZintTransactionsRead,
  useMarkNotificationTabSeen,
} from '@/api/notifications/unseen';
import { logInDevOnly } from '@/errors/devLog';
import { ResultReturnedNullError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useOnStreamRecovery, useWebSockets } from '@/state/stream/WebSocketsProvider';
import { createStateContext } from '@/utilities/createStateContext';
import { useInterval, useWasEverTrue } from '@/utilities/hooks';
import { nothingUnseen, UnseenCounters, type UnseenState } from './UnseenCounters';

const firstFetchDelay = 2000;
const fetchPeriod = 30_000;

export type Unseen = UnseenState & UnseenCounters['operations'];

type UnseenProps = { zun: number; onNullUnseenResponse: () => void };

const useUnseenState = ({ zun, onNullUnseenResponse }: UnseenProps): Unseen => {
  const { queryClient } = useFamilyTools();
  const fetchUnseen = useFetchUnseen();
  const markAllNotificationsRead = useMarkAllNotificationsRead();
  const markNotificationTabSeen = useMarkNotificationTabSeen();
  const markAllZintTransactionsRead = useMarkAllZintTransactionsRead();
  const { registerOnMessageCallback } = useWebSockets();

  const [state, setState] = useState(nothingUnseen);
  // The initializer keeps one instance for the life of the provider, so the counts survive
  // re-renders. It holds on to the functions and the zun of the first render, which is why the
  // provider is keyed by zun below.
  const [counters] = useState(
    () =>
      new UnseenCounters(
        { fetchUnseen, markAllNotificationsRead, markNotificationTabSeen, markAllZintTransactionsRead },
        {
          onChange: setState,
          onEmptyResponse: () => {
            onNullUnseenResponse();
            logInDevOnly('data was null: UnseenProvider:fetchUnseen');
          },
          onInboxChangedElsewhere: () => void refreshInboxTop(queryClient, { zun, category: 'default' }),
        },
      ),
  );

  // The cleanup keeps a provider that is unmounted within the first 2000 ms from fetching.
  useEffect(() => {
    const timer = setTimeout(counters.operations.refreshUnseenStatus, firstFetchDelay);
    return () => clearTimeout(timer);
  }, [counters]);
  useInterval(counters.operations.refreshUnseenStatus, fetchPeriod);
  useOnStreamRecovery(counters.operations.refreshUnseenStatus);

  useEffect(() => {
    registerOnMessageCallback({
      messageType: 'unseen',
      cbReferenceId: 'UnseenProvider',
      // This message is passed on as text for the counters to parse, whereas the tab message below
      // arrives with a payload object.
      cb: ({ message }) => counters.receiveUnseen(message.data),
    });
    registerOnMessageCallback({
      messageType: 'notification-tab-unseen',
      cbReferenceId: 'NotificationTabUnseenProvider',
      cb: ({ message }) => counters.receiveTabUnseen(message.payload),
    });
  }, [registerOnMessageCallback, counters]);

  return { ...state, ...counters.operations };
};

const [UnseenProvider, useUnseen] = createStateContext<Unseen, UnseenProps>(useUnseenState, {
  ...nothingUnseen,
  resetNotificationsCount: () => {},
  resetNotificationTabUnseenStatus: () => {},
  decreaseInboxCount: () => {},
  incrementInboxCount: () => {},
  resetFeedUnseenStatus: () => {},
  refreshUnseenStatus: async () => {},
  resetZintTransactionCount: () => {},
  registerBadgeCountListener: () => () => {},
});

export { useUnseen };

/**
 * Both values keep their identity until a feed changes: merging returns the same map if nothing
 * differs, and the operations are created once per instance.
 */
const useUnseenFeedsState = () => {
  const { channelFeedsUnseenStatus, resetFeedUnseenStatus } = useUnseen();
  return { channelFeedsUnseenStatus, resetFeedUnseenStatus };
};

/** The feeds' share, so that they don't re-render with every message or notification. */
const [UnseenFeedsProvider, useUnseenFeeds] = createStateContext(useUnseenFeedsState, {
  channelFeedsUnseenStatus: nothingUnseen.channelFeedsUnseenStatus,
  resetFeedUnseenStatus: () => {},
});

export { useUnseenFeeds };

const reportEmptyResponse = () =>
  trackError(new ResultReturnedNullError({ screenOrProviderId: 'MobileUnseenProvider' }));

export const MobileUnseenProvider = ({ children }: PropsWithChildren) => {
  const zun = useCurrentUser()?.zun;
  // The key gives another account a new provider with fresh counters, so the counts of one account
  // never show up under the next.
  return zun ? (
    <UnseenProvider key={zun} zun={zun} onNullUnseenResponse={reportEmptyResponse}>
      <UnseenFeedsProvider>{children}</UnseenFeedsProvider>
    </UnseenProvider>
  ) : (
    children
  );
};

/** Whether to flag a feed as having new quibs; only after it has been seen up to date once. */
export const useChannelFeedUnseenStatus = (feedKey: string, enabled: boolean) => {
  const status = useUnseenFeeds().channelFeedsUnseenStatus.get(feedKey);
  const hasNewItems = enabled && !!status?.hasNewItems;
  // A feed whose first known status already has new items is not flagged; it must first be
  // reported as up to date, or be disabled. For example, true, false, true flags only the last. A
  // missing status counts as neither up to date nor new.
  const wasUpToDate = useWasEverTrue(!enabled || status?.hasNewItems === false);
  return wasUpToDate && hasNewItems;
};
