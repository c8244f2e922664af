import type { QuibRecord, UserMention } from '@/api/records/QuibRecord';

/** An optimistic update to a quib, and its rollback. */
export type QuibEdit = {
  updates: Partial<QuibRecord> & { hash: string };
  revertUpdates: Partial<QuibRecord> & { hash: string };
};

const lower = (count: number) => Math.max(0, count - 1);

export const editLike = ({ hash, reactions, viewerContext }: QuibRecord, reacted: boolean): QuibEdit => {
  const count = reactions?.count ?? 0;
  return {
    updates: { hash, reactions: { count: reacted ? count + 1 : lower(count) }, viewerContext: { reacted } },
    revertUpdates: { hash, reactions: { count }, viewerContext: { reacted: !!viewerContext?.reacted } },
  };
};

export const editBookmark = ({ hash, bookmarkCount }: QuibRecord, bookmarked: boolean): QuibEdit => {
  const count = bookmarkCount ?? 0;
  return {
    updates: { hash, bookmarkCount: bookmarked ? count + 1 : lower(count), viewerContext: { bookmarked } },
    revertUpdates: { hash, bookmarkCount, viewerContext: { bookmarked: !bookmarked } },
  };
};

export const editTip = (
  { hash, zintsTipped = 0, viewerContext }: QuibRecord,
  zintsAmount: number,
): QuibEdit => {
  const ownTips = viewerContext?.zintsTipped ?? 0;
  return {
    updates: {
      hash,
      zintsTipped: zintsTipped + zintsAmount,
      viewerContext: { zintsTipped: ownTips + zintsAmount },
    },
    revertUpdates: { hash, zintsTipped, viewerContext: { zintsTipped: ownTips } },
  };
};

type RequibChange = {
  count: (count: number) => number;
  requib: boolean;
  /** When undefined, the list of requibbers is unchanged. */
  requibbers?: UserMention[];
};

const editRequib = (
  { hash, requibs, combinedRequibCount, viewerContext }: QuibRecord,
  { count, requib, requibbers }: RequibChange,
): QuibEdit => {
  const previousCount = requibs?.count ?? 0;
  const isCombined = combinedRequibCount !== undefined;
  return {
    updates: {
      hash,
      requibs: { count: count(previousCount), ...(requibbers && { requibbers }) },
      viewerContext: { requib },
      ...(isCombined && { combinedRequibCount: count(combinedRequibCount) }),
    },
    revertUpdates: {
      hash,
      requibs: { count: previousCount, requibbers: requibs?.requibbers },
      viewerContext: { requib: !!viewerContext?.requib },
      ...(isCombined && { combinedRequibCount }),
    },
  };
};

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

export const editUndoneRequib = (quib: QuibRecord, viewerZun: number): QuibEdit =>
  editRequib(quib, {
    count: lower,
    requib: false,
    requibbers: quib.requibs?.requibbers?.filter(({ zun }) => zun !== viewerZun),
  });

export const editDeleted = ({ hash, deleted }: QuibRecord): QuibEdit => ({
  updates: { hash, deleted: true },
  revertUpdates: { hash, deleted: !!deleted },
});
