/*
 * Turns a flat set of quibs into the rows of a thread. It first climbs from the focused quib to
 * its root, then lays out what is left as replies, and finally does the same for the hidden
 * replies. Each reply forms a run with its loaded descendants, and the run's last row carries the
 * link to replies not yet loaded.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { ThreadPosition } from '@/components/quibs/thread/threadLine';

/** A quib in a thread, with its display options. */
export type WrappedThreadQuib = {
  quib: QuibRecord;
  isFocused: boolean;
  threadPosition?: ThreadPosition;
  /**
   * True where the position already tells whom the quib replies to, so the parent need not be
   * named.
   */
  omitReplyingTo: boolean;
  /**
   * `hash` is the quib whose replies are missing, which can be an earlier one than the row's own.
   * Without `onPress`, as for hidden replies, nothing is loaded inline.
   */
  showMoreInfo?: { hash: string; onPress?: () => unknown };
};

type ThreadQuibs = {
  focusedQuibHash: string;
  /** Without duplicates. */
  quibs: readonly QuibRecord[];
  /** Hidden by the backend until the user asks for them. */
  hiddenQuibs: readonly QuibRecord[];
  quibHashesWithNoMoreReplies: ReadonlySet<string>;
  onShowMorePress: (quibHash: string) => unknown;
};

/**
 * Places a row within its run. Three rows without a link give start, middle, end_continuous; a
 * single row with a link gives end_with_show_more.
 */
const positionOf = (index: number, length: number, showsMore: boolean): ThreadPosition => {
  const isLast = index === length - 1;
  if (index === 0 && isLast) return showsMore ? 'end_with_show_more' : 'start_and_end';
  if (index === 0) return 'start';
  if (!isLast) return 'middle';
  return showsMore ? 'middle_with_show_more' : 'end_continuous';
};

/**
 * Keeps the given order within each group. Quibs without a parent share the `undefined` key.
 */
const groupByParent = (quibs: readonly QuibRecord[]) => {
  const groups = new Map<string | undefined, QuibRecord[]>();
  for (const quib of quibs) {
    const group = groups.get(quib.parentHash);
    if (group) group.push(quib);
    else groups.set(quib.parentHash, [quib]);
  }
  return groups;
};

/** Each reply, followed by its loaded descendants. */
const layOutReplies = (
  quibs: readonly QuibRecord[],
  focusedQuibHash: string,
  showMore: (quibHash: string) => WrappedThreadQuib['showMoreInfo'],
): WrappedThreadQuib[] => {
  const hashes = new Set(quibs.map(({ hash }) => hash));
  const repliesTo = groupByParent(quibs);
  // Depth first: with y1 replying to y and y2 to y1, y yields y, y1, y2.
  const descendantsOf = (quib: QuibRecord): QuibRecord[] => [
    quib,
    ...(repliesTo.get(quib.hash) ?? []).flatMap(descendantsOf),
  ];
  // Compares the reported count with the direct replies at hand: a count of 2 with one loaded
  // means that one is missing. No count is taken as 0.
  const lacksReplies = ({ hash, replies }: QuibRecord) =>
    (replies?.count ?? 0) > (repliesTo.get(hash)?.length ?? 0);

  const toFocused = repliesTo.get(focusedQuibHash) ?? [];
  // Quibs whose parent is neither focused nor in this set, such as replies to an ancestor. They
  // start runs of their own, as no other quib would lead to them.
  const toOthers = quibs.filter(
    ({ parentHash }) => parentHash !== focusedQuibHash && !(parentHash && hashes.has(parentHash)),
  );
  return [...toFocused, ...toOthers].flatMap(reply => {
    const talk = descendantsOf(reply);
    // A run has room for one link, and the last quib that can still load replies gets it. If y has
    // 2 replies and just y1 loaded, and y1 is exhausted, the link under y1 loads more of y.
    const more = talk
      .filter(lacksReplies)
      .map(({ hash }) => showMore(hash))
      .findLast(info => info);
    // The first row is compared with the focused quib, later ones with the row above. When x1 and
    // x2 both reply to x, x2 stands below x1 and so has to name its parent.
    return talk.map((quib, index) => ({
      quib,
      isFocused: false,
      threadPosition: positionOf(index, talk.length, !!more),
      omitReplyingTo: quib.parentHash === (index === 0 ? focusedQuibHash : talk[index - 1]?.hash),
      showMoreInfo: index === talk.length - 1 ? more : undefined,
    }));
  });
};

/** A thread in display order: ancestors, the focused quib, replies, hidden replies. */
export const getConversationThreadItems = ({
  focusedQuibHash,
  quibs,
  hiddenQuibs,
  quibHashesWithNoMoreReplies,
  onShowMorePress,
}: ThreadQuibs): WrappedThreadQuib[] => {
  // Holds the quibs that have no place yet; what remains after the climb becomes replies.
  const left = new Map(quibs.map(quib => [quib.hash, quib]));
  const ancestors: QuibRecord[] = [];
  // Deleting each quib on the way keeps ancestors out of the replies and also ends the climb if
  // quibs reply to each other: with a<b and b<a focused at b, it collects a and b, then finds b
  // gone. If the focused quib isn't loaded, there are no ancestors and everything is laid out as
  // replies.
  for (let quib = left.get(focusedQuibHash); quib; quib = left.get(quib.parentHash ?? '')) {
    ancestors.unshift(quib);
    left.delete(quib.hash);
  }
  return [
    ...ancestors.map((quib, index): WrappedThreadQuib => {
      const isFocused = quib.hash === focusedQuibHash;
      return {
        quib,
        isFocused,
        threadPosition: isFocused ? undefined : index === 0 ? 'start' : 'middle',
        omitReplyingTo: index > 0,
      };
    }),
    ...layOutReplies([...left.values()], focusedQuibHash, hash =>
      quibHashesWithNoMoreReplies.has(hash) ? undefined : { hash, onPress: () => onShowMorePress(hash) },
    ),
    // Their own replies are only shown in their own threads.
    ...layOutReplies(
      hiddenQuibs.filter(({ hash }) => !ancestors.some(quib => quib.hash === hash) && !left.has(hash)),
      focusedQuibHash,
      hash => ({ hash }),
    ),
  ];
};
