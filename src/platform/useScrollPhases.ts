import type { RefObject } from 'react';
import type { ScrollPhases } from './scrollPhases';

/** No-op: native lists already emit drag and momentum events. */
export const useScrollPhases = (_container: RefObject<unknown>, _phases: ScrollPhases) => {};
