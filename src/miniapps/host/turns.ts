import { sleep } from '@/utilities/scheduling';
import { tooManyRequestsError } from '../bridge/rpc';

const usersTurnDuration = 1500;

/**
 * Paces the calls that take the user away from a mini app, to a link or a wallet. A page that repeats one in a loop
 * would otherwise leave no moment in which to close it.
 */
export const createTurns = () => {
  let usersTurn: Promise<unknown> | undefined;
  let isInFront = true;
  return {
    /** The user has just come back to the page. */
    giveUserATurn: () => {
      usersTurn = sleep(usersTurnDuration);
    },
    setInFront: (value: boolean) => {
      isInFront = value;
    },
    /** Rejects if the screen is covered or closed by then. */
    awaitPagesTurn: async () => {
      await usersTurn;
      if (!isInFront) throw tooManyRequestsError();
    },
  };
};

export type Turns = ReturnType<typeof createTurns>;
