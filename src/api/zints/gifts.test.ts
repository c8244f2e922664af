/*
 * Sends one gift again and again on mocked days while the server answers 504, and compares the
 * idempotency keys that arrive. A repeated key means a retry of the same payment, a new key
 * another gift.
 */
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useCanGiftZints, useGiftZints } from './gifts';

jest.mock('@/utilities/generateIdempotencyKey', () => {
  let count = 0;
  return { generateIdempotencyKey: () => `key ${count++}` };
});

afterEach(() => jest.restoreAllMocks());

test('a gift whose response was lost is the same one the next day, until its sender has learnt of it', async () => {
  const gift = { targetZun: 7, amount: 100 };
  const keys: string[] = [];
  const responses: StubResponses = {
    'PUT /v2/gift-zints': body => {
      keys.push((body as { idempotencyKey: string }).idempotencyKey);
      return { status: 504 };
    },
    'GET /v2/gift-zints': { body: { result: { zintsBalance: 500, alreadyGiftedToday: true } } },
  };
  const giveZints = (await renderWithApi(useGiftZints, responses)).result.current;
  const today = jest.spyOn(Date, 'now');
  const giveOn = async (day: number) => {
    // Noon keeps "24 hours ago" on the previous calendar day even when the clocks change.
    today.mockReturnValue(new Date(2030, 0, day, 12).getTime());
    await expect(giveZints({ ...gift, memo: '' })).rejects.toThrow();
  };
  // Day 2 finds day 1's key 0 still unsettled. Day 8 finds nothing for day 7 and takes key 1. The
  // read on day 8 reports `alreadyGiftedToday`, which settles key 1, so day 9 takes key 2.
  await giveOn(1);
  await giveOn(2);
  await giveOn(8);
  await renderWithApi(() => useCanGiftZints(gift), responses);
  await giveOn(9);
  expect(keys).toEqual(['key 0', 'key 0', 'key 1', 'key 2']);
});
