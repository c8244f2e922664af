/*
 * Supplies and carries out what a press in a notification can do. `NotificationActionsProvider`
 * runs the hooks for a whole list and shares the resulting actions through a ref in a context. In
 * a row, `usePerformPress` reads that ref at the moment of the press, adds the row's own
 * `launchFrame` and `trackEvent`, sends the click event and then runs the action. Joining a
 * channel and waving are longer sequences that report their main failure with a toast.
 */
import { createContext, type PropsWithChildren, type RefObject, use } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { useCreateFeedFollow } from '@/api/channels/channelFollows';
import { useSendDirectQuib } from '@/api/directQuibs/send';
import { useRefetchFeedSummaries } from '@/api/feed/feedSummaries';
import type { UserRecord } from '@/api/records/UserRecord';
import { useLaunchFrame } from '@/components/miniApps/useLaunchFrame';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useComposeVerificationUrl } from '@/components/users/useComposeVerificationUrl';
import { useConnectX } from '@/components/users/useConnectX';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { generateMessageId } from '@/utilities/generateMessageId';
import { useLatest } from '@/utilities/hooks';
import { sleep } from '@/utilities/scheduling';
import type { RowPress } from './row';

const openJoinedChannelDelay = 500;

const useJoinChannel = () => {
  const createFeedFollow = useCreateFeedFollow();
  const refetchFeedSummaries = useRefetchFeedSummaries();
  const navigateAfterWork = useNavigateAfterWork();
  const toast = useRootToast();

  // A failed follow is reported and swallowed here, so the returned promise still resolves and the
  // caller doesn't report it again. Failures in the later steps do reject.
  return async (feedKey: string) => {
    try {
      await createFeedFollow({ feedKey });
    } catch (error) {
      toast.show('Unable to follow feed', { type: 'danger' });
      trackError(error);
      return;
    }
    // Reached only after a successful follow. The steps run strictly one after another, so if the
    // refetch rejects, the feed isn't opened.
    await refetchFeedSummaries();
    await sleep(openJoinedChannelDelay);
    await navigateAfterWork(({ navigateToFeed }) => navigateToFeed(feedKey));
  };
};

const useWave = () => {
  const { zun, username, displayName, pfp } = useCurrentUser_UNSAFE();
  const sendDirectQuib = useSendDirectQuib();
  const navigateAfterWork = useNavigateAfterWork();
  const toast = useRootToast();

  return async (counterParty: UserRecord) => {
    const conversationId = buildNonGroupConversationId({ participantZuns: [counterParty.zun, zun] });
    // Sending can fail in two ways, by resolving with an `error` or by rejecting. The `catch`
    // gives a rejection the same shape, so that the one test below handles both.
    const { error } = await sendDirectQuib({
      data: {
        conversationId,
        zun,
        recipientZuns: [counterParty.zun],
        message: '👋',
        messageId: generateMessageId(),
        type: 'text',
        senderContext: { displayName, zun, pfp, username },
      },
    }).catch((error: unknown) => ({ error }));
    // No return here: after a failed wave the conversation opens all the same, and the viewer can
    // write there.
    if (error) {
      trackError(error);
      toast.show('Failed to send direct quib', { type: 'danger' });
    }
    // Without the message, the conversation may not exist yet.
    const params = { conversationId, counterParty, create: !!error };
    await navigateAfterWork(({ navigate }) => navigate('PlaintextDirectQuibsConversation', params));
  };
};

const useListActions = () => {
  const { push, navigate, afterWork } = useNavigationMethods();
  const composeVerificationUrl = useComposeVerificationUrl();
  const connectX = useConnectX('notification', () =>
    afterWork(actions => actions.navigate('ConnectedAccounts', { success: true })),
  );
  // Some of these values call hooks in place, so the object has to be built on each render,
  // without conditions, to keep the order of hooks.
  return {
    push,
    navigate,
    showPrompt: useGlobalPrompts().showGlobalPrompt,
    followLink: usePossiblyNavigateOrOpenUrl(),
    openAddress,
    joinChannel: useJoinChannel(),
    wave: useWave(),
    connectX: connectX.run,
    // The address is composed at press time, and nothing opens if that rejects.
    verifyAddress: async () => openAddress(await composeVerificationUrl()),
  };
};

/**
 * Derived from the hook, so an action added there is available to the rows' presses without a
 * second declaration.
 */
type ListActions = ReturnType<typeof useListActions>;

/** Everything that a press in a notification can do. */
export type NotificationActions = ListActions & {
  /**
   * These two come from hooks in the row itself and not from the shared ref; `usePerformPress`
   * adds them to each press.
   */
  launchFrame: ReturnType<typeof useLaunchFrame>;
  trackEvent: ReturnType<typeof useTrackEvent>['trackEvent'];
};

/**
 * The undefined default is what lets `usePerformPress` notice a missing provider.
 */
const ListActionsContext = createContext<RefObject<ListActions> | undefined>(undefined);

/** Sets the actions up once for a whole list. They are passed in a ref, so that no row re-renders with them. */
export const NotificationActionsProvider = ({ children }: PropsWithChildren) => (
  <ListActionsContext value={useLatest(useListActions())}>{children}</ListActionsContext>
);

/** Carries out a press. Its events carry the properties of the row that it happened in. */
export const usePerformPress = () => {
  // This is the ref, not the actions. Reading `.current` during render would freeze the actions of
  // that moment, so it is left to the press.
  const listActions = use(ListActionsContext);
  const { trackEvent } = useTrackEvent();
  const launchFrame = useLaunchFrame();
  if (!listActions) throw new Error('Notification rows need a NotificationActionsProvider');

  // Being async, it turns even a synchronous throw into a rejection, which the `catch` below can
  // report. Both parts are optional: a press may only track, or only act.
  const perform = async ({ click, action }: RowPress) => {
    // Sent before the action starts, so the click is recorded even if the action fails.
    if (click) trackEvent(SharedAmpEvent.ClickNotification, click);
    await action?.({ ...listActions.current, launchFrame, trackEvent });
  };
  // Returns nothing, so press handlers can call it directly; they can't wait for the action or
  // learn that it failed.
  return (press: RowPress) => void perform(press).catch(trackError);
};
