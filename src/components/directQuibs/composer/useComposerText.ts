import { useRef, useState } from 'react';
import { useDirectQuibDraft, useDirectQuibsDrafts } from '@/state/directQuibs/Drafts';

/** The composer's text. It is the conversation's draft, so a message that the outbox gives up on reappears. */
export const useComposerText = (conversationId: string, intentText: string | undefined) => {
  const { saveDraft, discardDraft } = useDirectQuibsDrafts();
  const draft = useDirectQuibDraft({ conversationId });
  // Shown instead of the draft: a link's text until it is edited, or nothing while a message is being stored.
  const [cover, setCover] = useState(draft ? undefined : intentText);
  const isHandingOver = useRef(false);
  const text = cover ?? draft ?? '';

  const setText = (next: string) => {
    // The field reports its own reset, which must not discard the draft yet.
    if (isHandingOver.current && !next) return;
    isHandingOver.current = false;
    saveDraft({ conversationId, text: next });
    setCover(undefined);
  };

  /** Empties the text at once, but keeps the draft until `store` resolves to true. Otherwise the text comes back. */
  const handOver = async (store: () => Promise<boolean>) => {
    isHandingOver.current = true;
    setCover('');
    const isStored = await store();
    // The next message has been started meanwhile.
    if (!isHandingOver.current) return;
    isHandingOver.current = false;
    if (isStored) discardDraft({ conversationId });
    else saveDraft({ conversationId, text });
    setCover(undefined);
  };

  return { text, setText, handOver };
};
