import { useRef } from 'react';
import { useOnTabPress } from '@/routing/useOnTabPress';

const secondPressWithin = 3000;

/**
 * Handles presses on the focused home tab: the first scrolls the feed to the top, and quick repeats go to the
 * first page.
 */
export const useHomeTabPress = (showFirstPage: () => void) => {
  const firstPressAt = useRef(Number.NEGATIVE_INFINITY);

  useOnTabPress(event => {
    const now = Date.now();
    if (now - firstPressAt.current > secondPressWithin) {
      firstPressAt.current = now;
      return;
    }
    event.preventDefault();
    showFirstPage();
  });
};
