/*
 * Tracks two separate things about messages: which have finished their entry animation, and which
 * one is highlighted. Both live in the provider's state, so they survive a remount of the
 * components that use them.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

const entryAnimationDuration = 300;

type Highlight = { messageId: string; count: number; isOn: boolean };

const useAnimationsHistoryState = () => {
  const [animatedMessages, setAnimatedMessages] = useState<ReadonlySet<string>>(new Set());
  const [highlight, setHighlight] = useState<Highlight>();
  return {
    /** The messages whose entry animation has played. */
    animatedMessages,
    updateAnimatedMessages: ({ messageId }: { messageId: string }) => {
      // Waits out the animation before marking the message. An id that is already known returns
      // the same set, so React has nothing to re-render.
      setTimeout(
        () => setAnimatedMessages(ids => (ids.has(messageId) ? ids : new Set(ids).add(messageId))),
        entryAnimationDuration,
      );
    },
    highlightedMessage: highlight?.isOn ? highlight.messageId : undefined,
    /** Changes when the same message is highlighted again, so that the animation replays. */
    highlightedMessageViewKey: highlight && `${highlight.messageId}:${highlight.count}`,
    updateHighlightedMessage: ({ messageId }: { messageId: string }) =>
      setHighlight(last => ({
        messageId,
        count: last?.messageId === messageId ? last.count + 1 : 1,
        isOn: true,
      })),
    // Keeps the id and count: highlighting m1 again then gives the key `m1:2`, whereas a cleared
    // highlight would start over at `m1:1` and the key wouldn't change.
    cleanUpHighlightedMessage: () => setHighlight(last => (last?.isOn ? { ...last, isOn: false } : last)),
  };
};

export const [DirectQuibsAnimationsHistoryProvider, useDirectQuibsAnimationsHistory] = createStateContext(
  useAnimationsHistoryState,
  {
    animatedMessages: new Set<string>(),
    updateAnimatedMessages: () => {},
    highlightedMessage: undefined,
    highlightedMessageViewKey: undefined,
    updateHighlightedMessage: () => {},
    cleanUpHighlightedMessage: () => {},
  },
);
