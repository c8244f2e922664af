import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useCanGiftZints, useGiftZints } from './gifts';

jest.mock('@/utilities/generateIdempotencyKey', () => {
  let count = 0;
  return { generateIdempotencyKey: () => `key ${count++}` };
});

afterEach(() => jest.useRealTimers());

test('a gift whose response was lost is the same one after midnight, until its sender has learnt of it', async () => {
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
  const giveOn = async (day: number) => {
    jest.useFakeTimers({ now: new Date(2030, 0, day), advanceTimers: true });
    await expect(giveZints({ ...gift, memo: '' })).rejects.toThrow();
    jest.useRealTimers();
  };
  await giveOn(1);
  await giveOn(2);
  await renderWithApi(() => useCanGiftZints(gift), responses);
  await giveOn(3);
  expect(keys).toEqual(['key 0', 'key 0', 'key 1']);
});
