/*
 * Builds an outbox entry from a message and the viewer's profile, and reports whether it was
 * stored. `sendText` and `sendMedia` share the path through `send` and `store` and differ in the
 * analytics events that follow. A stored message is not yet a delivered one: success here means
 * only that `enqueue` resolved.
 */
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { DirectQuibInboxCategory } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useOutbox } from '@/directQuibs/outbox/OutboxProvider';
import { trackError } from '@/errors/trackError';
import type { MediaMessage } from '@/state/directQuibs/MediaPreviews';
import { generateMessageId } from '@/utilities/generateMessageId';

export type SendContext = {
  conversationId: string;
  conversationCategory?: DirectQuibInboxCategory;
  conversationIsTokenGated?: boolean;
  replyTo?: DirectQuibMessage;
  onDismissReplyTo: () => void;
  onBeforeSend?: () => void;
  onAfterSend?: () => void;
};

/**
 * Hands messages to the outbox, which takes the field's text out of the draft. Both functions resolve to whether the
 * message is stored there.
 */
export const useSendMessage = (context: SendContext, recipientZuns: number[], text: string) => {
  const { conversationId, conversationCategory, conversationIsTokenGated = false, replyTo } = context;
  const { zun, displayName, username, pfp } = useCurrentUser_UNSAFE();
  const { enqueue } = useOutbox();
  const { triggerImpactAsync } = useHaptics();
  const { trackEvent } = useAnalytics();
  const eventing = useTrackEvent();
  const toast = useRootToast();

  // Feedback and the dismissal of the reply come before storing, so the screen reacts at once.
  // `replyTo` was read during the render, so dismissing it here doesn't remove it from the
  // message.
  const store = async ({ message, metadata }: MediaMessage) => {
    void triggerImpactAsync();
    context.onDismissReplyTo();
    context.onBeforeSend?.();
    // The message is trimmed, but `text` is passed as the field holds it: '  Hi ' is sent as 'Hi'
    // while `text` keeps its spaces. The promise isn't awaited yet, so that `onAfterSend` runs
    // without waiting for storage.
    const storing = enqueue({
      text,
      data: {
        conversationId,
        conversationCategory,
        zun,
        recipientZuns,
        type: 'text',
        messageId: generateMessageId(),
        message: message.trim(),
        optimisticInReplyTo: replyTo,
        optimisticMetadata: metadata,
        senderContext: { zun, displayName, username, pfp },
      },
    });
    context.onAfterSend?.();
    // A rejection leaves here for `send`, so the acceptance of a request is recorded only for a
    // message that was stored.
    await storing;
    if (conversationCategory === 'request')
      eventing.trackEvent(AmpEvent.AcceptDirectQuibRequest, { conversationId });
  };

  // Turns the outcome into a boolean. Errors thrown by the callbacks in `context` end up here too,
  // since `store` is async, and they are reported like a failed store.
  const send = (message: MediaMessage) =>
    store(message).then(
      () => true,
      error => {
        trackError(error);
        toast.show('Failed to send direct quib', { type: 'danger' });
        return false;
      },
    );

  // Counts the recipients as passed in, without adding the viewer.
  const count = { participant_count: recipientZuns.length };
  return {
    sendText: async (message: MediaMessage) => {
      const isStored = await send(message);
      if (isStored)
        trackEvent(AmpEvent.CreateDirectQuib, { ...count, is_token_gated: conversationIsTokenGated });
      else {
        trackEvent(AmpEvent.DirectQuibFailedToSend);
        trackEvent(AmpEvent.CreateDirectQuibFailed);
      }
      return isStored;
    },
    sendMedia: async (message: MediaMessage) => {
      const isStored = await send(message);
      if (isStored) trackEvent(AmpEvent.SendDirectQuibWithImage, count);
      return isStored;
    },
  };
};
