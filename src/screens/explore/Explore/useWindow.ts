import { useState } from 'react';
import { growWindow } from './exploreState';

/** How many of a list's loaded records are shown: one step at first, and one more with each `showMore`. */
export const useWindow = (
  loaded: number,
  fetchNextPage: () => unknown,
  { step, lookAhead = 0 }: { step: number; lookAhead?: number },
) => {
  const [shown, setShown] = useState(step);
  const showMore = () => {
    const grown = growWindow({ shown: Math.min(shown, loaded), step, lookAhead, loaded });
    setShown(grown.shown);
    if (grown.needsMore) fetchNextPage();
  };
  return { shown, showMore };
};
