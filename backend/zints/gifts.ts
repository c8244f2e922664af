/*
 * Lets a person tip zints to another, once a day. `canGiftZints` answers beforehand without
 * changing anything, while `giftZints` checks again for itself, since the ledger may have changed
 * in between.
 */
import { done, found, type Handlers, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { allPeople, type Person } from '../users/state';
import { balanceOf, ledgerOf, once, transfer } from './ledger';

const maxNoteLength = 100;

const hasGiftedToday = (state: State, person: Person) => {
  const midnight = new Date().setHours(0, 0, 0, 0);
  // Only the person's own outgoing tips count, so gifts received don't use up the day. The day
  // starts at midnight in the server's time zone.
  return ledgerOf(state, person).entries.some(
    ({ kind, type, timestamp }) => kind === 'tip' && type === 'send' && timestamp >= midnight,
  );
};

export const giftHandlers: Handlers = {
  canGiftZints: ({ input, viewer, state }) => {
    const recipient = found(allPeople(state).get(input.targetZun), 'user');
    const alreadyGiftedToday = hasGiftedToday(state, viewer);
    const zintsBalance = balanceOf(state, viewer);
    const canGiftZints = !alreadyGiftedToday && recipient !== viewer && zintsBalance >= input.amount;
    return { result: { canGiftZints, alreadyGiftedToday, zintsBalance } };
  },

  giftZints: context => {
    const {
      input: { idempotencyKey, targetZun, amount, memo },
      viewer,
      state,
    } = context;
    return once(context, idempotencyKey, () => {
      const to = found(allPeople(state).get(targetZun), 'user');
      // These checks stay ahead of `transfer`, which itself refuses a gift to oneself, a bad
      // amount or a short balance.
      if (memo.length > maxNoteLength) throw new HttpError(400, 'memo_too_long');
      if (hasGiftedToday(state, viewer)) throw new HttpError(400, 'already_gifted_today');
      transfer(context, { kind: 'tip', amount, memo, from: viewer, to });
      return done;
    });
  },
};
