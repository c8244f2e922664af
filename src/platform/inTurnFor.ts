import { createQueues } from '@/utilities/createQueue';

/** Runs the tasks of one name one after another; in a browser, across its tabs. */
export const inTurnFor = createQueues();

/** For short steps that can't wait for long. */
export const inShortTurnFor = inTurnFor;
