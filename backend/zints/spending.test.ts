/*
 * Tests the zint endpoints over HTTP against one backend shared by all the tests here. What one
 * test spends stays spent, so each signs in to a different account.
 */
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.close());

test('the seeded ledger has every kind and an unknown one, and was never overdrawn', async () => {
  // The limit leaves room for all 40 entries on one page: 39 moves and the opening one.
  const { result } = await (await signedIn(backend.url)).call('getZintTransactions', { limit: 100 });
  expect(new Set(result.transactions.map(({ memo }) => memo)).size).toBe(19);
  let balance = 0;
  // Entries arrive newest first; reversing them replays the ledger in the order it happened.
  for (const { type, content } of [...result.transactions].reverse()) {
    expect(content.amount).toBeGreaterThan(0);
    balance += type === 'send' ? -content.amount : content.amount;
    expect(balance).toBeGreaterThan(0);
  }
  expect([balance, result.balance]).toEqual([12_000, 12_000]);
});

test('one gift a day, to anyone; repeating its request is no second gift', async () => {
  const { call } = await signedIn(backend.url, keyOf('tove'));
  const zunOf = async (username: string) => (await call('getUserByUsername', { username })).result.user.zun;
  const gift = { idempotencyKey: 'a', targetZun: await zunOf('gus'), amount: 100, memo: '' };
  // Both requests succeed but only one takes zints: 500 - 100 leaves the 400 expected below.
  for (const _ of [1, 2]) expect((await call('giftZints', gift)).status).toBe(200);
  // Someone else this time, as the daily limit is on the sender and not on each recipient.
  const other = { targetZun: await zunOf('otto'), amount: 100 };
  expect((await call('canGiftZints', other)).result).toEqual({
    canGiftZints: false,
    alreadyGiftedToday: true,
    zintsBalance: 400,
  });
  const { errors } = await call('giftZints', { ...other, idempotencyKey: 'b', memo: '' });
  expect(errors[0]?.reason).toBe('already_gifted_today');
});

test('invites are refused beyond the allotment and the balance', async () => {
  const { call } = await signedIn(backend.url, keyOf('dot'));
  // Three free invites are allowed and the fourth is refused.
  for (const status of [200, 200, 200, 400])
    expect((await call('createBrimlarkSponsoredInvite')).status).toBe(status);
  // dot has 5 zints and an invite costs 300.
  expect((await call('createInvite', { idempotencyKey: 'a' })).errors[0]?.reason).toBe('insufficient_zints');
});
