import { useEffect } from 'react';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useOutbox } from '@/directQuibs/outbox/OutboxProvider';
import { useDirectQuibsDrafts } from '@/state/directQuibs/Drafts';
import { cutText, toOneLine } from '@/utilities/text';

const quotedLength = 40;

const describeDropped = (message: string, error: unknown) => {
  // A photo's message begins with its address, which says nothing to its sender.
  const text = toOneLine(message.replace(/^https?:\/\/\S+\s*/, ''));
  const start = cutText(text, quotedLength);
  const quote = text && ` “${start}${start.length < text.length ? '…' : ''}”`;
  const reason = getFirstApiErrorBody(error)?.message;
  return `Failed to send direct quib${quote}${reason ? `: ${reason}` : ''}`;
};

/** Tells the sender of a message that the outbox gave up. The outbox is above the toast host, so it can't. */
export const DroppedDirectQuibNotices = () => {
  const { onDropped } = useOutbox();
  const { returnText } = useDirectQuibsDrafts();
  const toast = useRootToast();

  useEffect(
    () =>
      onDropped(({ conversationId, message }, error) => {
        toast.show(describeDropped(message, error), {
          id: `dropped-${conversationId}`,
          type: 'danger',
          // At the bottom it would cover the text that has come back.
          placement: 'top',
        });
        return returnText({ conversationId, text: message });
      }),
    [onDropped, toast, returnText],
  );
  return null;
};
