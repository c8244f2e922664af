/*
 * Computes the optimistic edits for likes, bookmarks, tips and requibs. These are pure functions
 * that take the current record and return its hash plus the changed fields, leaving the cache
 * write to the caller. A missing count is treated as zero.
 */
import type { QuibRecord, UserMention } from '@/api/records/QuibRecord';

/** The fields that an optimistic change sets. */
type QuibEdit = Partial<QuibRecord> & { hash: string };

/**
 * Stops at zero, so undoing something on a record with a stale or missing count can't show -1.
 */
const lower = (count: number) => Math.max(0, count - 1);

export const editLike = ({ hash, reactions }: QuibRecord, reacted: boolean): QuibEdit => {
  const count = reactions?.count ?? 0;
  // From a count of 4, liking gives 5 and unliking gives 3.
  return { hash, reactions: { count: reacted ? count + 1 : lower(count) }, viewerContext: { reacted } };
};

export const editBookmark = ({ hash, bookmarkCount = 0 }: QuibRecord, bookmarked: boolean): QuibEdit => ({
  hash,
  bookmarkCount: bookmarked ? bookmarkCount + 1 : lower(bookmarkCount),
  viewerContext: { bookmarked },
});

/**
 * Raises two totals, everyone's and the viewer's own: 100 and 20 become 150 and 70 after a tip of
 * 50.
 */
export const editTip = (
  { hash, zintsTipped = 0, viewerContext }: QuibRecord,
  zintsAmount: number,
): QuibEdit => ({
  hash,
  zintsTipped: zintsTipped + zintsAmount,
  viewerContext: { zintsTipped: (viewerContext?.zintsTipped ?? 0) + zintsAmount },
});

type RequibChange = {
  /**
   * A function rather than a number, because `editRequib` applies it to two separate counts.
   */
  count: (count: number) => number;
  requib: boolean;
  /** When undefined, the list of requibbers is unchanged. */
  requibbers?: UserMention[];
};

/**
 * `combinedRequibCount` is edited only if the record has it; otherwise the edit would invent a
 * value.
 */
const editRequib = (
  { hash, requibs, combinedRequibCount }: QuibRecord,
  { count, requib, requibbers }: RequibChange,
): QuibEdit => ({
  hash,
  requibs: { count: count(requibs?.count ?? 0), ...(requibbers && { requibbers }) },
  viewerContext: { requib },
  ...(combinedRequibCount !== undefined && { combinedRequibCount: count(combinedRequibCount) }),
});

export const editCreatedRequib = (
  quib: QuibRecord,
  { zun, username, displayName }: Partial<UserMention>,
): QuibEdit =>
  editRequib(quib, {
    count: count => Math.max(0, count + 1),
    requib: true,
    requibbers:
      zun !== undefined && displayName
        ? [...(quib.requibs?.requibbers ?? []), { zun, username, displayName }]
        : undefined,
  });

/**
 * Removing the last requibber writes an empty list, while a record with no list leaves the field
 * out.
 */
export const editUndoneRequib = (quib: QuibRecord, viewerZun: number): QuibEdit =>
  editRequib(quib, {
    count: lower,
    requib: false,
    requibbers: quib.requibs?.requibbers?.filter(({ zun }) => zun !== viewerZun),
  });
