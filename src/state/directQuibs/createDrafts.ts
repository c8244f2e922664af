import type { OfConversation } from '@/api/directQuibs/conversations';
import { getItem, setItem } from '@/storage/items';
import { isPlainRecord } from '@/utilities/records';

const inLines = (...parts: string[]) => parts.filter(Boolean).join('\n');

/** Replaces the end of a draft, and keeps what an unsent message has put in front of it. */
const replaceEnd = (draft: string, former: string, next: string) => {
  const front = draft.endsWith(former) ? draft.slice(0, draft.length - former.length) : draft;
  return inLines(front.trimEnd(), next);
};

/** One account's unsent texts. Two accounts can share a conversation's id, so each has its own key. */
export const createDrafts = (zun: number | undefined) => {
  const key = `dq-drafts-${zun}`;
  /** An empty text is a discarded draft, which the stored one must not bring back. */
  const texts = new Map<string, string>();
  /** What unsent messages have put at the front of each draft. */
  const returned = new Map<string, string>();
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

  const saveDraft = async ({ conversationId, text }: OfConversation & { text: string }) => {
    if (texts.get(conversationId) === text) return;
    texts.set(conversationId, text);
    notify();
    await load();
    await setItem({ key, value: Object.fromEntries([...texts].filter(([, draft]) => draft)) });
  };

  /** Puts an unsent message before what is being written, and behind those that came back earlier. */
  const returnText = async ({ conversationId, text }: OfConversation & { text: string }) => {
    await load();
    const draft = texts.get(conversationId) ?? '';
    const known = returned.get(conversationId) ?? '';
    const earlier = `${draft}\n`.startsWith(`${known}\n`) ? known : '';
    const front = inLines(earlier, text);
    returned.set(conversationId, front);
    await saveDraft({ conversationId, text: inLines(front, draft.slice(earlier.length).trimStart()) });
  };

  return {
    load,
    getExistingDraft: ({ conversationId }: OfConversation) => texts.get(conversationId) || undefined,
    saveDraft,
    returnText,
    replaceEnd: ({ conversationId, former, next }: OfConversation & { former: string; next: string }) =>
      saveDraft({ conversationId, text: replaceEnd(texts.get(conversationId) ?? '', former, next) }),
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
};
