import type { RefObject } from 'react';
import type { ScrollPhases } from './scrollPhases';

/** Phones tell each list themselves when a finger takes hold of it and when it comes to rest. */
export const useScrollPhases = (_container: RefObject<unknown>, _phases: ScrollPhases) => {};
