/*
 * Builds the one object of handlers that the message rows of a conversation share, and clears the
 * blur overlay when its screen loses focus. The object is made in the first render and stays the
 * same, while a ref beside it holds the newest inputs. Handlers read that ref when they are
 * called, so they act on current data without causing rows to render again.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useBlurOverlay } from '@/state/BlurOverlay';
import { useDirectQuibToTakeAction } from '@/state/directQuibs/DirectQuibToTakeAction';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { showDirectQuibMessageReactionsPromptKey } from '@/storage/promptKeys';
import { useLatest } from '@/utilities/hooks';
import { resolveUsernameShort } from '@/utilities/userNames';
import type { ReplyTarget } from '../conversationRules';
import type { MessageRow } from '../list/messageRows';
import { FocusedMessage } from './FocusedMessage';
import type { BubbleFrame } from './overlayRules';

/** What every row shares. It never changes, so it re-renders none of them. */
export type Chat = {
  viewerZun: number;
  /**
   * Captured in the first render, as `viewerZun` is, so the hook has to be mounted anew for
   * another viewer or conversation.
   */
  isGroup: boolean;
  reply: (message: DirectQuibMessage) => void;
  scrollToReply: (target: { messageId: string }) => void;
  /** Opens the overlay with the message's reactions and menu. */
  focus: (row: MessageRow, frame: BubbleFrame) => void;
  showReactors: (message: DirectQuibMessage) => void;
};

type Inputs = {
  viewerZun: number;
  conversation: DirectQuibConversation;
  setReplyTo: (target: ReplyTarget) => void;
  jumpTo: (target: { messageId: string }) => unknown;
};

export const useChat = ({ viewerZun, conversation, setReplyTo, jumpTo }: Inputs) => {
  const { trackEvent } = useAnalytics();
  const { triggerImpactAsync } = useHaptics();
  const { setBlurOverlayChildren } = useBlurOverlay();
  const { setDirectQuibToTakeAction } = useDirectQuibToTakeAction();
  const { showGlobalPrompt } = useGlobalPrompts();

  // The overlay lies above every screen, and must not stay over another one.
  const isFocused = useIsFocused();
  // The cleanup does the work: it runs when `isFocused` turns false or the screen unmounts, and
  // the call without an argument empties the overlay. An unfocused screen registers no cleanup, so
  // it can't wipe what another screen has put up since.
  useEffect(
    () => (isFocused ? () => setBlurOverlayChildren() : undefined),
    [isFocused, setBlurOverlayChildren],
  );

  const latest = useLatest({ conversation, setReplyTo, jumpTo, trackEvent, showGlobalPrompt });
  // State rather than `useMemo`, because React may drop a memoized value and build another, which
  // would re-render the rows.
  const [chat] = useState(() => {
    const stable: Chat = {
      viewerZun,
      isGroup: conversation.isGroup,
      reply: directQuib =>
        latest.current.setReplyTo({
          directQuib,
          replyToSenderDisplayName: resolveUsernameShort(directQuib.senderContext),
        }),
      scrollToReply: target => {
        latest.current.trackEvent(SharedAmpEvent.ClickRepliedDirectQuib, {});
        latest.current.jumpTo(target);
      },
      focus: (row, frame) => {
        Keyboard.dismiss();
        void triggerImpactAsync();
        // The element is a snapshot: the overlay gets the conversation as it is at this moment. It
        // can refer to `stable` because this runs only after the object has been assigned.
        setBlurOverlayChildren(
          <FocusedMessage row={row} chat={stable} conversation={latest.current.conversation} frame={frame} />,
        );
      },
      showReactors: message => {
        Keyboard.dismiss();
        // The prompt is opened with nothing but a key, so the message travels through shared state
        // and is set first.
        setDirectQuibToTakeAction(message);
        latest.current.showGlobalPrompt({ key: showDirectQuibMessageReactionsPromptKey });
      },
    };
    return stable;
  });
  return chat;
};
