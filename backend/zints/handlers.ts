/*
 * Serves a person's zint ledger: pages of transactions, the mark that all are read, and prices in
 * zints. Ledger entries refer to people as they are held in the state, so each entry is turned
 * into an API record for the viewer before it leaves. Balance and unread count both belong to the
 * viewer's own ledger.
 */
import type { ZintTransaction } from '@/api/records/ZintTransaction';
import { done, type Handlers, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { pushUnseen } from '../notifications/unseen';
import { userRecord } from '../users/records';
import type { Person } from '../users/state';
import { balanceOf, type LedgerEntry, ledgerOf } from './ledger';
import { zintPrices, zintsOffering } from './offerings';

const transactionRecord = (state: State, entry: LedgerEntry, viewer: Person): ZintTransaction => {
  // `kind` becomes the record's `memo`, while a gift's own note stays in `content.memo` through
  // the spread.
  const { kind, type, timestamp, from, to, app, ...content } = entry;
  const user = (person?: Person) => person && userRecord(state, person, viewer);
  return {
    type,
    memo: kind,
    timestamp,
    content: { ...content, from: user(from), to: user(to), app: user(app) },
  };
};

export const ledgerHandlers: Handlers = {
  getZintTransactions: ({ input, viewer, state }) => {
    const { page, next } = pageOf(ledgerOf(state, viewer).entries, input);
    const transactions = page.map(entry => transactionRecord(state, entry, viewer));
    return { result: { transactions, balance: balanceOf(state, viewer) }, next };
  },

  markAllZintTransactionsRead: context => {
    // Cleared before the push, just as `credit` raises the count before its own.
    ledgerOf(context.state, context.viewer).unreadCount = 0;
    pushUnseen(context, context.viewer);
    return done;
  },

  sendBuyZintsInfoEmail: ({ account, settings }) => {
    settings.log(`To ${account.state.email}: how to buy zints`);
    return done;
  },

  getZintsOffering: ({ input, viewer, state }) => {
    const price = Object.values(zintPrices).find(({ item }) => item === input.onchainTransactionType);
    // A type without a price yields no offering rather than an error.
    return { result: { offering: price && zintsOffering(state, viewer, price) } };
  },
};
