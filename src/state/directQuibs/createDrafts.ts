import type { OfConversation } from '@/api/directQuibs/conversations';
import { getItem, setItem } from '@/storage/items';
import { isPlainRecord } from '@/utilities/records';

/** One account's unsent texts. Two accounts can share a conversation's id, so each has its own key. */
export const createDrafts = (zun: number | undefined) => {
  const key = `dq-drafts-${zun}`;
  /** An empty text is a discarded draft, which the stored one must not bring back. */
  const texts = new Map<string, string>();
  const listeners = new Set<() => void>();
  let loading: Promise<void> | undefined;

  const notify = () => {
    for (const listener of listeners) listener();
  };

  const read = async () => {
    const stored = await getItem<unknown>({ key, fallback: {} });
    for (const [conversationId, text] of Object.entries(isPlainRecord(stored) ? stored : {})) {
      if (typeof text === 'string' && !texts.has(conversationId)) texts.set(conversationId, text);
    }
    notify();
  };

  const load = () => {
    loading ??= read();
    return loading;
  };

  const saveDraft = ({ conversationId, text }: OfConversation & { text: string }) => {
    if (texts.get(conversationId) === text) return;
    texts.set(conversationId, text);
    notify();
    void load().then(() =>
      setItem({ key, value: Object.fromEntries([...texts].filter(([, draft]) => draft)) }),
    );
  };

  return {
    load,
    getExistingDraft: ({ conversationId }: OfConversation) => texts.get(conversationId) || undefined,
    saveDraft,
    discardDraft: ({ conversationId }: OfConversation) => saveDraft({ conversationId, text: '' }),
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
};
