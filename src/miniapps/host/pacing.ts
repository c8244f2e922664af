import { createWideQueue } from '@/utilities/createQueue';
import { sleep } from '@/utilities/scheduling';
import { tooManyRequestsError } from '../bridge/rpc';

const pauseDuration = 1500;

/** Phones and browsers open about five connections to a host, and the wallet's own requests need theirs. */
const maxReads = 3;

/**
 * Paces a mini app's reads, and the calls that take the user away from it, to a link or a wallet. A page that repeats
 * one of those in a loop would otherwise leave no moment in which to close it.
 */
export const createPacing = () => {
  let pauseStart = Number.NEGATIVE_INFINITY;
  let isInFront = true;
  const reads = createWideQueue(maxReads);
  const leftOfPause = () => pauseDuration - Math.abs(Date.now() - pauseStart);
  return {
    read: reads.run,
    /** For a page that has gone. */
    dropReads: reads.clear,
    /** Call when the user has just come back to the page. */
    startPause: () => {
      pauseStart = Date.now();
    },
    setInFront: (value: boolean) => {
      isInFront = value;
    },
    /** Call before taking the user away. Rejects if the screen is covered or closed by then. */
    awaitPauseEnd: async () => {
      // Another pause may have begun meanwhile.
      for (let left = leftOfPause(); left > 0; left = leftOfPause()) await sleep(left);
      if (!isInFront) throw tooManyRequestsError();
    },
  };
};

export type Pacing = ReturnType<typeof createPacing>;
