import { VellomireApiError } from '@/api/client/apiErrors';
import { withIdempotencyKey } from './withIdempotencyKey';

jest.mock('@/utilities/generateIdempotencyKey', () => {
  let count = 0;
  return { generateIdempotencyKey: () => `key ${count++}` };
});

test.each([
  ['a timeout', { hasTimedOut: true }, true],
  ['a gateway error', { status: 504 }, true],
  ['a rate limit', { status: 429 }, true],
  ['a refusal', { status: 400 }, false],
  ['a success', undefined, false],
])('the attempt after %s', async (purchase, failure, isSameKey) => {
  const send = jest.fn(async (key: string) => key);
  if (failure) send.mockRejectedValueOnce(new VellomireApiError({ endpointName: 'mint', ...failure }));
  await withIdempotencyKey(purchase, send).catch(() => {});
  const first = send.mock.calls[0]?.[0];
  expect(await withIdempotencyKey('something else', send)).not.toBe(first);
  expect((await withIdempotencyKey(purchase, send)) === first).toBe(isSameKey);
});
