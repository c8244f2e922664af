import type { Context } from '../core/backend';
import { seededAdminUsername, seededUsername } from '../users/people';
import { seededPerson } from '../users/seed';
import { allPeople } from '../users/state';
import { ledgerOf } from './ledger';

const oneDay = 24 * 3_600_000;
const usualBalance = 500;
const balances: Record<string, number> = { [seededUsername]: 12_000, dot: 5 };

export const seedBalances = ({ state, now }: Context & { now: number }) => {
  const from = seededPerson(state, seededAdminUsername);
  for (const person of allPeople(state).values()) {
    const amount = balances[person.username ?? ''] ?? usualBalance;
    const timestamp = now - 120 * oneDay;
    ledgerOf(state, person).entries.push({ kind: 'thank-you', type: 'receive', amount, from, timestamp });
  }
};
