import { sleep } from '@/utilities/scheduling';
import { tooManyRequestsError } from '../bridge/rpc';

const usersTurnDuration = 1500;

/**
 * Paces the calls that take the user away from a mini app, to a link or a wallet. A page that repeats one in a loop
 * would otherwise leave no moment in which to close it.
 */
export const createTurns = () => {
  let usersTurnStart = Number.NEGATIVE_INFINITY;
  let isInFront = true;
  return {
    /** The user has just come back to the page. */
    giveUserATurn: () => {
      usersTurnStart = Date.now();
    },
    setInFront: (value: boolean) => {
      isInFront = value;
    },
    /** Rejects if the screen is covered or closed by then. */
    awaitPagesTurn: async () => {
      const left = usersTurnDuration - Math.abs(Date.now() - usersTurnStart);
      if (left > 0) await sleep(left);
      if (!isInFront) throw tooManyRequestsError();
    },
  };
};

export type Turns = ReturnType<typeof createTurns>;
