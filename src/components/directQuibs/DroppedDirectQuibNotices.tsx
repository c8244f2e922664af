import { useEffect } from 'react';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useOutbox } from '@/directQuibs/outbox/OutboxProvider';
import { useDirectQuibsDrafts } from '@/state/directQuibs/Drafts';

/** Tells the sender of a message that the outbox gave up. The outbox is above the toast host, so it can't. */
export const DroppedDirectQuibNotices = () => {
  const { onDropped } = useOutbox();
  const { getExistingDraft, saveDraft } = useDirectQuibsDrafts();
  const toast = useRootToast();

  useEffect(
    () =>
      onDropped(({ conversationId, message }) => {
        toast.show('Failed to send direct quib', { type: 'danger' });
        if (!getExistingDraft({ conversationId })) saveDraft({ conversationId, text: message });
      }),
    [onDropped, toast, getExistingDraft, saveDraft],
  );
  return null;
};
