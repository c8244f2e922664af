import type { RefObject } from 'react';

export type ScrollPhases = {
  onBeginDrag?: (event: { contentOffset: { y: number } }) => void;
  onMomentumEnd?: (event: { contentOffset: { y: number } }) => void;
};

/** Phones tell each list themselves when a finger takes hold of it and when it comes to rest. */
export const useScrollPhases = (_container: RefObject<unknown>, _phases: ScrollPhases) => {};
