import { useRef, useState } from 'react';
import { useDirectQuibDraft, useDirectQuibsDrafts } from '@/state/directQuibs/Drafts';

/** The composer's text. It is the conversation's draft, so a message that the outbox gives up on reappears. */
export const useComposerText = (conversationId: string, intentText: string | undefined) => {
  const { saveDraft, replaceEnd } = useDirectQuibsDrafts();
  const draft = useDirectQuibDraft({ conversationId });
  // Shown instead of the draft: a link's text until it is edited, or nothing while a message is being stored.
  const [cover, setCover] = useState(draft ? undefined : intentText);
  /** While a message is being stored, the draft still ends with it. What is written next waits here. */
  const leaving = useRef<{ next: string }>(undefined);
  const text = cover ?? draft ?? '';

  const setText = (next: string) => {
    if (leaving.current) {
      leaving.current.next = next;
      setCover(next);
      return;
    }
    // What the field showed was not the whole draft, which may hold a message that has come back.
    if (cover !== undefined) void replaceEnd({ conversationId, former: cover, next });
    else void saveDraft({ conversationId, text: next });
    setCover(undefined);
  };

  /** Takes over the text as it was edited elsewhere. */
  const replaceText = (next: string) => {
    void replaceEnd({ conversationId, former: text, next });
    setCover(undefined);
  };

  /** Empties the text at once, but keeps the draft until `store` resolves to true. Otherwise the text comes back. */
  const handOver = async (store: () => Promise<boolean>) => {
    const left = { next: '' };
    leaving.current = left;
    setCover('');
    const isStored = await store();
    // Otherwise the next message has been handed over too.
    const isLatest = leaving.current === left;
    const next = isLatest ? left.next || (isStored ? '' : text) : '';
    void replaceEnd({ conversationId, former: text, next });
    if (!isLatest) return;
    leaving.current = undefined;
    setCover(undefined);
  };

  return { text, setText, replaceText, handOver };
};
