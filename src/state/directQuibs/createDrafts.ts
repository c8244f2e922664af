import type { OfConversation } from '@/api/directQuibs/conversations';
import { inShortTurnFor } from '@/platform/inTurnFor';
import { announceChange } from '@/platform/otherTabs';
import { getItem, setItem, type WithValue } from '@/storage/items';
import { isPlainRecord } from '@/utilities/records';

const inLines = (...parts: string[]) => parts.filter(Boolean).join('\n');

/** Replaces the end of a draft, and keeps what an unsent message has put in front of it. */
const replaceEnd = (draft: string, former: string, next: string) => {
  const front = draft.endsWith(former) ? draft.slice(0, draft.length - former.length) : draft;
  return inLines(front.trimEnd(), next);
};

const isDraft = ([, text]: [string, unknown]) => !!text && typeof text === 'string';

/** Two accounts can share a conversation's id, so each has its own key. */
export const draftsKey = (zun: number | undefined) => `dq-drafts-${zun}`;

/** Takes a text that is being sent out of the stored draft. `store` writes what that changes with the message. */
export const leaveDraft = (
  { zun, conversationId, text }: OfConversation & { zun: number; text: string },
  store: (drafts: WithValue[]) => Promise<void>,
) => {
  const key = draftsKey(zun);
  return inShortTurnFor(key, async () => {
    const drafts = await getItem<unknown>({ key, fallback: undefined });
    const draft = isPlainRecord(drafts) && drafts[conversationId];
    if (!draft || typeof draft !== 'string') return store([]);
    await store([{ key, value: { ...drafts, [conversationId]: replaceEnd(draft, text, '') } }]);
    announceChange(key);
  });
};

/** One account's unsent texts. */
export const createDrafts = (zun: number | undefined) => {
  const key = draftsKey(zun);
  let stored: Record<string, string> = {};
  /** Changes that aren't stored yet. An empty text is a discarded draft. */
  const unsaved = new Map<string, string>();
  /** What unsent messages have put at the front of each draft. */
  const returned = new Map<string, string>();
  const listeners = new Set<() => void>();
  let loading: Promise<void> | undefined;

  const notify = () => {
    for (const listener of listeners) listener();
  };

  const find = (conversationId: string) => unsaved.get(conversationId) ?? stored[conversationId];

  /** Stores what has changed here, and takes over the other drafts: another browser tab may have written them. */
  const exchange = async () => {
    const found = await getItem<unknown>({ key, fallback: stored });
    const changes = [...unsaved];
    const drafts = { ...(isPlainRecord(found) && found), ...Object.fromEntries(changes) };
    const value = Object.fromEntries(Object.entries(drafts).filter(isDraft)) as typeof stored;
    if (changes.length) {
      if (!(await setItem({ key, value }))) return;
      announceChange(key);
    }
    stored = value;
    for (const [conversationId, text] of changes)
      if (unsaved.get(conversationId) === text) unsaved.delete(conversationId);
    notify();
  };

  const sync = () => inShortTurnFor(key, exchange);

  const load = () => {
    loading ??= sync();
    return loading;
  };

  const saveDraft = async ({ conversationId, text }: OfConversation & { text: string }) => {
    if (find(conversationId) === text) return;
    unsaved.set(conversationId, text);
    notify();
    // An earlier turn may have stored this too: nobody should type faster than a slow device can store.
    await inShortTurnFor(key, async () => {
      if (unsaved.size) await exchange();
    });
  };

  /** Puts an unsent message before what is being written, and behind those that came back earlier. */
  const returnText = async ({ conversationId, text }: OfConversation & { text: string }) => {
    await load();
    const draft = find(conversationId) ?? '';
    const known = returned.get(conversationId) ?? '';
    const earlier = `${draft}\n`.startsWith(`${known}\n`) ? known : '';
    const front = inLines(earlier, text);
    returned.set(conversationId, front);
    await saveDraft({ conversationId, text: inLines(front, draft.slice(earlier.length).trimStart()) });
  };

  return {
    load,
    sync,
    getExistingDraft: ({ conversationId }: OfConversation) => find(conversationId) || undefined,
    saveDraft,
    returnText,
    replaceEnd: ({ conversationId, former, next }: OfConversation & { former: string; next: string }) =>
      saveDraft({ conversationId, text: replaceEnd(find(conversationId) ?? '', former, next) }),
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
};
