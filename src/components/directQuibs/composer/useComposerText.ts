import { useRef, useState } from 'react';
import { useDirectQuibDraft, useDirectQuibsDrafts } from '@/state/directQuibs/Drafts';

/** The composer's text. It is the conversation's draft, so a message that the outbox gives up on reappears. */
export const useComposerText = (conversationId: string, intentText: string | undefined) => {
  const { saveDraft, replaceEnd } = useDirectQuibsDrafts();
  const draft = useDirectQuibDraft({ conversationId });
  // Shown instead of the draft: a link's text until it is edited, or nothing while a message is being stored.
  const [cover, setCover] = useState(draft ? undefined : intentText);
  /** The text being handed over. The draft ends with it. */
  const leaving = useRef<{ text: string }>(undefined);
  const text = cover ?? draft ?? '';

  const setText = (next: string) => {
    const left = leaving.current;
    // The field reports its own reset, which must not discard the draft yet.
    if (left && !next) return;
    leaving.current = undefined;
    // What the field showed was not the whole draft, which may hold a message that has come back.
    if (left || cover !== undefined) void replaceEnd({ conversationId, former: left?.text ?? '', next });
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
    const left = { text };
    leaving.current = left;
    setCover('');
    const isStored = await store();
    // The next message has been started meanwhile.
    if (leaving.current !== left) return;
    leaving.current = undefined;
    void replaceEnd({ conversationId, former: text, next: isStored ? '' : text });
    setCover(undefined);
  };

  return { text, setText, replaceText, handOver };
};
