/*
 * Checks when a payment's idempotency key is used again: after different outcomes, across
 * accounts, and when storage takes no writes. The key generator is replaced by a counter, so two
 * equal keys can only come from a remembered attempt.
 */
import { VellomireApiError } from '@/api/client/apiErrors';
import { clearAccountRecords } from '@/storage/accountRecords';
import { storage } from '@/storage/syncStorage';
import { setPayer, withIdempotencyKey } from './withIdempotencyKey';

// The count runs on through all tests of the file, so they compare keys with each other rather
// than with fixed numbers.
jest.mock('@/utilities/generateIdempotencyKey', () => {
  let count = 0;
  return { generateIdempotencyKey: () => `key ${count++}` };
});

test.each([
  ['a timeout', { hasTimedOut: true }, true],
  ['a gateway error', { status: 504 }, true],
  ['a rate limit', { status: 429 }, true],
  ["a proxy's refusal", { status: 403 }, true],
  ['an earlier attempt still under way', { status: 409, responseData: { errors: [] } }, true],
  ['a refusal', { status: 400, responseData: { errors: [] } }, false],
  ['a success', undefined, false],
])('the attempt after %s', async (purchase, failure, isSameKey) => {
  const send = jest.fn(async (key: string) => key);
  // Just the first call fails. Later calls fall back to the function that returns its key.
  if (failure) send.mockRejectedValueOnce(new VellomireApiError({ endpointName: 'mint', ...failure }));
  await withIdempotencyKey(purchase, send).catch(() => {});
  const first = send.mock.calls[0]?.[0];
  // Another purchase in between must neither get the remembered key nor displace it.
  expect(await withIdempotencyKey('something else', send)).not.toBe(first);
  expect((await withIdempotencyKey(purchase, send)) === first).toBe(isSameKey);
});

test('an attempt of unknown outcome waits for its own account', async () => {
  const attempt = (payer: string, hasFailed = false) => {
    setPayer(payer);
    return withIdempotencyKey('invite', async key => {
      // Signing out aborts the request.
      setPayer();
      // The payer changes and the records are cleared while the request is under way. The key must
      // still be kept or settled for the account that started the attempt, which works because its
      // id is built before sending.
      await clearAccountRecords();
      return hasFailed ? Promise.reject(Object.assign(new Error('aborted'), { key })) : key;
    });
  };
  const { key } = await attempt('0xa', true).catch(error => error);
  expect(await attempt('0xb')).not.toBe(key);
  // The account finds its key again after the other one's purchase. This attempt succeeds and
  // settles the key, so the next one gets a new key.
  expect(await attempt('0xa')).toBe(key);
  expect(await attempt('0xa')).not.toBe(key);
});

test('an attempt of unknown outcome is remembered although the storage is full', async () => {
  // Writes are dropped without an error, so the key is missing when it is read back and is held in
  // memory instead.
  const write = jest.spyOn(storage, 'set').mockImplementation(() => {});
  const keys: string[] = [];
  const attempt = (outcome: Promise<void>) =>
    withIdempotencyKey('tip', key => {
      keys.push(key);
      return outcome;
    });
  await expect(attempt(Promise.reject(new Error('lost')))).rejects.toThrow('lost');
  await attempt(Promise.resolve());
  await attempt(Promise.resolve());
  write.mockRestore();
  expect(keys[1]).toBe(keys[0]);
  // The second attempt succeeded, which must clear the key from memory too.
  expect(keys[2]).not.toBe(keys[0]);
});
