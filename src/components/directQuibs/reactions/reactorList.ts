import type { DirectQuibMessage, DirectQuibReactionEntry } from '@/api/records/DirectQuibMessage';
import { uniqueBy } from '@/utilities/uniqueBy';

type Summary = DirectQuibMessage['reactions'];

export const totalReactions = (summary: Summary | undefined) =>
  summary?.reduce((total, { count }) => total + count, 0) ?? 0;

type Inputs = {
  reactors: DirectQuibReactionEntry[];
  /** The message's counts when the list opened. */
  summary: Summary;
  viewerZun: number;
  /** The reactions that the viewer has removed since. */
  removed: string[];
  filter?: string;
};

export const reactorList = ({ reactors, summary, viewerZun, removed, filter }: Inputs) => {
  // A reaction given while the pages load moves the last entry of one onto the next.
  const distinct = uniqueBy(reactors, ({ zun, reaction }) => `${zun}${reaction}`);
  const remaining = distinct.filter(({ zun, reaction }) => zun !== viewerZun || !removed.includes(reaction));
  const chips = summary
    .map(({ reaction, count }) => ({ reaction, count: count - Number(removed.includes(reaction)) }))
    .filter(({ count }) => count > 0);
  const total = totalReactions(chips);
  // A filter whose chip has gone would leave an empty list and no way out of it.
  const isFiltered = chips.some(({ reaction }) => reaction === filter);
  return {
    rows: isFiltered ? remaining.filter(({ reaction }) => reaction === filter) : remaining,
    chips,
    total,
    isOutOfStep: total !== remaining.length,
  };
};
