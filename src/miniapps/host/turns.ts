import { createWideQueue } from '@/utilities/createQueue';
import { sleep } from '@/utilities/scheduling';
import { tooManyRequestsError } from '../bridge/rpc';

const usersTurnDuration = 1500;

/** Phones and browsers open about five connections to a host, and the wallet's own requests need theirs. */
const maxReads = 3;

/**
 * Paces a mini app's reads, and the calls that take the user away from it, to a link or a wallet. A page that repeats
 * one of those in a loop would otherwise leave no moment in which to close it.
 */
export const createTurns = () => {
  let usersTurnStart = Number.NEGATIVE_INFINITY;
  let isInFront = true;
  const reads = createWideQueue(maxReads);
  const leftOfUsersTurn = () => usersTurnDuration - Math.abs(Date.now() - usersTurnStart);
  return {
    read: reads.run,
    /** For a page that has gone. */
    dropReads: reads.clear,
    /** The user has just come back to the page. */
    giveUserATurn: () => {
      usersTurnStart = Date.now();
    },
    setInFront: (value: boolean) => {
      isInFront = value;
    },
    /** Rejects if the screen is covered or closed by then. */
    awaitPagesTurn: async () => {
      // Another turn may have begun meanwhile.
      for (let left = leftOfUsersTurn(); left > 0; left = leftOfUsersTurn()) await sleep(left);
      if (!isInFront) throw tooManyRequestsError();
    },
  };
};

export type Turns = ReturnType<typeof createTurns>;
