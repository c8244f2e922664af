/*
 * Tests transfers and idempotency keys straight on a backend's state, without HTTP requests. Each
 * test makes its own backend, where dot starts with 5 zints and pilar with 500.
 */
import { createServer } from 'node:http';
import { areas } from '../areas';
import { createBackend } from '../core/backend';
import { seededPerson } from '../users/seed';
import { balanceOf, ledgerOf, once, transfer } from './ledger';

const setUp = () => {
  const settings = {
    confirmEmails: false,
    registrationTakes: 0,
    reviewTakes: 0,
    blockTakes: 0,
    rewardTakes: 0,
    weeks: 1,
    log: () => {},
  };
  const context = createBackend(createServer(), settings, areas);
  const from = seededPerson(context.state, 'dot');
  const to = seededPerson(context.state, 'pilar');
  return {
    // `once` keeps its keys per viewer, so the sender has to be the viewer here.
    gift: (key: string, amount: number) =>
      once({ ...context, viewer: from }, key, () => transfer(context, { kind: 'tip', amount, from, to })),
    balances: () => [from, to].map(person => balanceOf(context.state, person)),
    latestTypes: () => [from, to].map(person => ledgerOf(context.state, person).entries[0]?.type),
  };
};

test('a gift appears on both sides, and its idempotency key counts once', async () => {
  const { gift, balances, latestTypes } = setUp();
  // Both calls are made before either has run, so the second must share the first's pending
  // promise: dot keeps 5 - 2 = 3, not 1.
  await Promise.all([gift('first', 2), gift('first', 2)]);
  expect(balances()).toEqual([3, 502]);
  expect(latestTypes()).toEqual(['send', 'receive']);
  // A gift may use up the whole remaining balance.
  await gift('second', 3);
  expect(balances()).toEqual([0, 505]);
});

test('a refused gift moves nothing and leaves its key usable', async () => {
  const { gift, balances } = setUp();
  await expect(gift('key', 6)).rejects.toThrow('Insufficient zints');
  for (const amount of [0, -1, 1.5]) await expect(gift('key', amount)).rejects.toThrow('invalid amount');
  expect(balances()).toEqual([5, 500]);
  // The same key works after four refusals because `once` forgets a run that was rejected.
  await gift('key', 1);
  expect(balances()).toEqual([4, 501]);
});
