import type { RefObject } from 'react';

/** Phones don't tell, and draw nothing that is off screen anyway. */
export const useIsOnScreen = (_view: RefObject<unknown>): boolean => true;
