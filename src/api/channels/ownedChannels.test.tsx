/*
 * Checks that creating a channel again after a lost response reuses the idempotency key, and that
 * until then the name still counts as available to this viewer.
 */
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useCreateChannel, useValidateNewChannelKey } from './ownedChannels';

// Each call yields a new value, "key 0", then "key 1", so two equal keys prove reuse and not a
// constant mock.
jest.mock('@/utilities/generateIdempotencyKey', () => {
  let count = 0;
  return { generateIdempotencyKey: () => `key ${count++}` };
});

test('a name that was paid for without a response can be sent again, with the same key', async () => {
  const idempotencyKeys: unknown[] = [];
  const responses: StubResponses = {
    'POST /v2/channels-owned': body => {
      idempotencyKeys.push((body as { idempotencyKey: string }).idempotencyKey);
      // The key is pushed first, so the length is 1 on the first attempt, which gets 504, and 2 on
      // the next, which gets 200.
      return { status: idempotencyKeys.length > 1 ? 200 : 504 };
    },
    'GET /v2/validate-new-channel-key': { body: { result: { valid: true, available: false } } },
  };
  const { result } = await renderWithApi(
    () => ({ create: useCreateChannel(), validate: useValidateNewChannelKey() }),
    responses,
  );
  const { create, validate } = result.current;
  const isAvailable = async (channelKey: string) => (await validate({ channelKey })).available;
  const ferns = { key: 'ferns', zintsCost: 2500, wasOwned: false };

  await expect(create(ferns)).rejects.toThrow();
  expect([await isAvailable('ferns'), await isAvailable('cats')]).toEqual([true, false]);
  await create(ferns);
  expect(idempotencyKeys[1]).toBe(idempotencyKeys[0]);
  expect(await isAvailable('ferns')).toBe(false);
});
