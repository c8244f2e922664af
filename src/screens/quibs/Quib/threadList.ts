/*
 * Holds the steps before and after the layout of a thread. `getMainQuibs` flattens the loaded
 * pages into unique quibs, and `getThreadItems` wraps the laid out quibs as list rows and adds the
 * row for hidden replies.
 */
import type { Result } from '@/api/operations/operation';
import { identifiableQuibs, type QuibRecord } from '@/api/records/QuibRecord';
import type { ThreadResult } from '@/api/records/ThreadResult';
import { extractQuibKey, quibIsChannelThreadHeader } from '@/components/quibs/layout';
import type { WrappedThreadQuib } from './getConversationThreadItems';

export type ThreadPages = { pages: Result<ThreadResult>[] };

export type ThreadListItem =
  | { type: 'quib'; wrappedQuib: WrappedThreadQuib }
  | { type: 'hiddenRepliesHeader'; hiddenRepliesVisible: boolean };

/**
 * The header's type serves as its key: a thread has at most one, and the key stays the same when
 * the replies are shown.
 */
export const extractThreadListItemKey = (item: ThreadListItem, index: number) =>
  item.type === 'quib' ? extractQuibKey(item.wrappedQuib.quib, index) : item.type;

export const uniqueQuibs = (quibs: readonly QuibRecord[]) => {
  const seen = new Set<string>();
  // `add` returns the set, which is truthy, so the first quib with a hash passes and later ones
  // are dropped.
  return identifiableQuibs(quibs).filter(({ hash }) => !seen.has(hash) && seen.add(hash));
};

/** The thread's loaded quibs; until then, the cached focused quib. */
export const getMainQuibs = (data: ThreadPages | undefined, cachedFocusedQuib: QuibRecord | undefined) => {
  if (!data) return cachedFocusedQuib ? [cachedFocusedQuib] : [];
  return uniqueQuibs(data.pages.flatMap(page => page.result.quibs)).filter(
    quib => !quibIsChannelThreadHeader(quib),
  );
};

type HiddenReplies = {
  hasHiddenReplies: boolean;
  hiddenRepliesVisible: boolean;
  firstHiddenHash: string | undefined;
  mainHasNextPage: boolean;
};

/**
 * Inserts the hidden replies row: at the end of the thread, or above the hidden replies once they are shown.
 */
export const getThreadItems = (
  wrappedQuibs: readonly WrappedThreadQuib[],
  { hasHiddenReplies, hiddenRepliesVisible, firstHiddenHash, mainHasNextPage }: HiddenReplies,
): ThreadListItem[] => {
  const items = wrappedQuibs.map((wrappedQuib): ThreadListItem => ({ type: 'quib', wrappedQuib }));
  // This and the other early returns leave the rows without a header.
  if (!hasHiddenReplies) return items;
  const header: ThreadListItem = { type: 'hiddenRepliesHeader', hiddenRepliesVisible };
  // Until a hidden quib is there to stand above, the row belongs at the end, and it waits there
  // for the last main page.
  if (!hiddenRepliesVisible || !firstHiddenHash) return mainHasNextPage ? items : [...items, header];
  // Rows and `wrappedQuibs` still match one to one, so the index fits both. For a, x, h with h
  // hidden, it is 2, and the header lands between x and h.
  const place = wrappedQuibs.findIndex(({ quib }) => quib.hash === firstHiddenHash);
  return place < 0 ? items : items.toSpliced(place, 0, header);
};
