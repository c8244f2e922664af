import { useRef, useState } from 'react';

const maxPagesWithoutRows = 3;

/**
 * A list reports its end again whenever its data changes, so pages that add no row would be requested in a loop. This
 * pauses after a few of them, until the reader scrolls. `rows` must be the array that the list is given.
 */
export const useEndReached = (rows: readonly unknown[], loadMore: () => unknown) => {
  const last = useRef<{ rows?: readonly unknown[]; pagesWithoutRows: number }>({ pagesWithoutRows: 0 });
  const [pausedAtCount, setPausedAtCount] = useState<number>();
  const isPaused = pausedAtCount === rows.length;

  const onEndReached = () => {
    const previous = last.current;
    // With unchanged data, only the reader can have caused the call.
    const addedNothing = rows !== previous.rows && rows.length === previous.rows?.length;
    const pagesWithoutRows = addedNothing ? previous.pagesWithoutRows + 1 : 0;
    last.current = { rows, pagesWithoutRows };
    const shouldPause = pagesWithoutRows >= maxPagesWithoutRows;
    setPausedAtCount(shouldPause ? rows.length : undefined);
    if (!shouldPause) loadMore();
  };

  const resume = () => {
    last.current = { pagesWithoutRows: 0 };
    onEndReached();
  };

  // Gestures rather than scroll events: a list that is short or at its end doesn't move.
  const gestures = isPaused ? { onScrollBeginDrag: resume, onTouchMove: resume, onWheel: resume } : undefined;
  return { isPaused, endProps: { onEndReached, ...gestures } };
};
