import type { ZintTransaction } from '@/api/records/ZintTransaction';
import type { Context } from '../core/backend';
import { HttpError } from '../core/handler';
import { definePersonState, type State } from '../core/state';
import { pushUnseen } from '../notifications/unseen';
import type { Person } from '../users/state';

/** What a payment records. `kind` is the record's `memo`; `memo` here is the note on a gift. */
export type Payment = Omit<ZintTransaction['content'], 'from' | 'to' | 'app'> & {
  kind: ZintTransaction['memo'];
  from?: Person;
  to?: Person;
  app?: Person;
};

export type LedgerEntry = Payment & Pick<ZintTransaction, 'type' | 'timestamp'>;

/** Entries are newest first. */
export const ledgerOf = definePersonState(() => ({ entries: [] as LedgerEntry[], unreadCount: 0 }));

export const balanceOf = (state: State, person: Person) =>
  ledgerOf(state, person).entries.reduce(
    (sum, { type, amount }) => sum + (type === 'send' ? -amount : amount),
    0,
  );

const checkAmount = ({ amount }: Payment) => {
  if (!Number.isSafeInteger(amount) || amount <= 0) throw new HttpError(400, 'invalid_amount');
};

/** Takes zints from a person, or throws if they have too few. Call it inside `once`. */
export const spend = ({ state }: Context, person: Person, payment: Payment) => {
  checkAmount(payment);
  if (payment.amount > balanceOf(state, person))
    throw new HttpError(400, 'insufficient_zints', 'Insufficient zints');
  ledgerOf(state, person).entries.unshift({ ...payment, type: 'send', timestamp: Date.now() });
};

/** Gives zints to a person and tells their open apps. */
const credit = (context: Context, person: Person, payment: Payment) => {
  checkAmount(payment);
  const ledger = ledgerOf(context.state, person);
  ledger.entries.unshift({ ...payment, type: 'receive', timestamp: Date.now() });
  ledger.unreadCount += 1;
  pushUnseen(context, person);
};

/** Moves zints between two people, with an entry for each. */
export const transfer = (context: Context, payment: Payment & { from: Person; to: Person }) => {
  if (payment.from === payment.to)
    throw new HttpError(400, 'same_account', 'You cannot send zints to yourself');
  spend(context, payment.from, payment);
  credit(context, payment.to, payment);
};

const responsesOf = definePersonState(() => new Map<string, Promise<unknown>>());

/**
 * Runs a paid operation once for each idempotency key; a repeat gets the first response. A refusal is not
 * remembered, so `run` must do all its checks before it spends.
 */
export const once = <Response>(
  { state, viewer }: { state: State; viewer: Person },
  idempotencyKey: string,
  run: () => Response | Promise<Response>,
) => {
  if (!idempotencyKey) throw new HttpError(400, 'missing_idempotency_key');
  const responses = responsesOf(state, viewer);
  if (!responses.has(idempotencyKey)) {
    const response = Promise.resolve().then(run);
    responses.set(idempotencyKey, response);
    response.catch(() => responses.delete(idempotencyKey));
  }
  return responses.get(idempotencyKey) as Promise<Response>;
};
