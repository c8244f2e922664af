import type { ApiClientOptions, TimeoutReport } from './AbstractVellomireApiClient';
import { isVellomireApiError, type VellomireApiError } from './apiErrors';
import { VellomireApiClient } from './VellomireApiClient';

type Sent = {
  url: string;
  method: string;
  headers: Record<string, string>;
  body?: string;
  signal: AbortSignal;
};
type Reply = { status?: number; text?: string; fails?: Error; hangs?: 'before' | 'within the answer' };

const never = new Promise<never>(() => {});

/** A client that gets the replies in order; the last one repeats. */
const createClient = (replies: Reply[], options: ApiClientOptions = {}) => {
  const sent: Sent[] = [];
  const fakeFetch = async (url: string, init: Omit<Sent, 'url'>) => {
    sent.push({ url, ...init });
    const {
      status = 200,
      text = '{"result":{}}',
      fails,
      hangs,
    } = replies[sent.length - 1] ?? replies.at(-1)!;
    if (fails) throw fails;
    if (hangs === 'before') return never;
    return { status, text: () => (hangs ? never : Promise.resolve(text)) };
  };
  const client = new VellomireApiClient({
    baseUrl: 'https://api.test',
    fetch: fakeFetch as unknown as typeof fetch,
    getAuthToken: async () => ({ secret: 'top-secret' }),
    ...options,
  });
  return { client, sent };
};

const failureOf = async (call: Promise<unknown>): Promise<VellomireApiError> => {
  const error = await call.then(
    () => undefined,
    failure => failure,
  );
  if (!isVellomireApiError(error)) throw new Error(`not an API error: ${error}`);
  return error;
};

describe('requests', () => {
  test('each kind of operation sends its input in the right place', async () => {
    const { client, sent } = createClient([{}]);
    await client.getThread({ quibHash: '0x1&2', cursor: undefined, limit: 15 });
    await client.getFollowers({ zun: 0, cursor: null as unknown as undefined });
    await client.getUnseen();
    await client.createQuibLike({ quibHash: '0x1' });
    await client.deleteAuthToken();
    await client.deleteSyncChannel({ base64PublicKey: 'a', base64Signature: 'b', channelId: 'c' });
    for (const { headers, body } of sent) expect('Content-Type' in headers).toBe(body !== undefined);
    expect(sent.map(({ method, url, body }) => [method, url, body])).toEqual([
      ['GET', 'https://api.test/v2/thread-quibs?quibHash=0x1%262&limit=15', undefined],
      ['GET', 'https://api.test/v2/followers?zun=0', undefined],
      ['GET', 'https://api.test/v2/unseen', undefined],
      ['PUT', 'https://api.test/v2/quib-likes', '{"quibHash":"0x1"}'],
      ['DELETE', 'https://api.test/v2/auth', '{}'],
      [
        'DELETE',
        'https://api.test/v2/sync-channel?base64PublicKey=a&base64Signature=b&channelId=c',
        undefined,
      ],
    ]);
  });

  test.each([
    ['none given', undefined, 'Bearer top-secret'],
    ['an empty one given', { Authorization: '' }, 'Bearer top-secret'],
    ['one given', { Authorization: 'Bearer 0xsigned' }, 'Bearer 0xsigned'],
  ])('the bearer token with %s', async (_, headers, expected) => {
    const { client, sent } = createClient([{}]);
    await client.getOnboardingState({ headers });
    expect(sent[0]?.headers.Authorization).toBe(expected);
  });

  test('options are merged by key and metadata by field', async () => {
    const { client, sent } = createClient([{}], { meta: { address: '0xa', deviceId: 'd' } });
    const lastMeta = () => JSON.parse(decodeURIComponent(sent.at(-1)?.headers['X-Client-Meta'] ?? ''));

    client.updateOptions({ meta: { zun: 7 } });
    client.updateOptions({ readTimeout: 1, meta: { address: undefined, deviceId: 'e' } });
    await client.getUnseen({ timeout: 100 });
    expect(lastMeta()).toEqual({ zun: 7, deviceId: 'e' });
    expect(sent.at(-1)?.headers.Authorization).toBe('Bearer top-secret');

    client.updateOptions({ getAuthToken: undefined, meta: { zun: undefined } });
    await client.getUnseen();
    expect(lastMeta()).toEqual({ deviceId: 'e' });
    expect(sent.at(-1)?.headers).not.toHaveProperty('Authorization');
  });
});

describe('answers', () => {
  test('the body is returned as data; an empty one is null for a write and an error for a read', async () => {
    const { client } = createClient([
      { text: '{"result":{"quibs":[]},"next":{"cursor":"c"}}' },
      { text: '' },
    ]);
    const { data } = await client.getThread({ quibHash: '0x1' });
    expect(data.next?.cursor).toBe('c');
    expect((await client.markPromptedFor({ promptType: 'a' })).data).toBeNull();
    expect(await failureOf(client.getUnseen())).toMatchObject({ endpointName: 'getUnseen', status: 200 });
  });

  test.each<[string, Reply, object]>([
    [
      'an error list',
      { status: 400, text: '{"errors":[{"reason":"no"}]}' },
      { status: 400, responseData: { errors: [{ reason: 'no' }] } },
    ],
    ['no error list', { status: 502, text: '{}' }, { status: 502, responseData: {} }],
    ['a page of text', { status: 503, text: '<html>' }, { status: 503, responseData: undefined }],
    ['success that can’t be read', { text: '<html>' }, { status: 200, responseData: undefined }],
    ['a refused connection', { fails: new TypeError('refused') }, { hasTimedOut: false, isOffline: true }],
    ['silence', { hangs: 'before' }, { hasTimedOut: true, isOffline: false }],
    ['a truncated response', { hangs: 'within the answer' }, { hasTimedOut: true }],
  ])('%s becomes an API error that leaks nothing of the request', async (_, reply, expected) => {
    const { client, sent } = createClient([reply], { checkOffline: async () => true });
    const error = await failureOf(client.updateUser({ displayName: 'private' }, { timeout: 20 }));
    expect(error).toMatchObject({ endpointName: 'updateUser', ...expected });
    expect(sent).toHaveLength(1);
    expect(`${error} ${error.cause} ${error.stack} ${JSON.stringify(error)}`).not.toMatch(/secret|private/);
  });

  test('an invalid-header error does not leak the token', async () => {
    const { client } = createClient([
      { fails: new TypeError('"Bearer top-secret" is an invalid header value') },
    ]);
    const error = await failureOf(client.getUnseen());
    expect(String(error.cause)).toMatch(/invalid header value/);
    expect(String(error.cause)).not.toMatch(/secret/);
  });

  test('a failed token lookup fails the call with an API error', async () => {
    const { client } = createClient([{}], { getAuthToken: () => Promise.reject(new Error('locked')) });
    expect(await failureOf(client.getUnseen())).toMatchObject({ cause: 'Error: locked' });
  });
});

describe('a rejected token', () => {
  const refusal: Reply = { status: 401, text: '{"errors":[{"reason":"invalid_auth_token"}]}' };

  const createUser = () => {
    const user = createClient([refusal, {}], { meta: { address: '0xa' } });
    const renewWith = (changes: ApiClientOptions) => {
      const renewAuthToken = jest.fn(async () => {
        user.client.updateOptions({ getAuthToken: async () => ({ secret: 'other' }), ...changes });
        return true;
      });
      user.client.updateOptions({ renewAuthToken });
      return renewAuthToken;
    };
    return { ...user, renewWith };
  };

  test('is renewed and the request retried, even a write', async () => {
    const { client, sent, renewWith } = createUser();
    renewWith({});
    await client.createQuibLike({ quibHash: '0x1' });
    expect(sent.map(({ headers }) => headers.Authorization)).toEqual(['Bearer top-secret', 'Bearer other']);
  });

  test('is not retried without a new token, or for another account', async () => {
    const { client, sent } = createUser();
    client.updateOptions({ renewAuthToken: async () => false });
    await failureOf(client.createQuibLike({ quibHash: '0x1' }));
    expect(sent).toHaveLength(1);

    const other = createUser();
    other.renewWith({ meta: { address: '0xb' } });
    await failureOf(other.client.createQuibLike({ quibHash: '0x1' }));
    expect(other.sent).toHaveLength(1);
  });

  test('is not renewed when the caller supplied it', async () => {
    const { client, renewWith } = createUser();
    const renewAuthToken = renewWith({});
    await failureOf(client.deleteAuthToken({ headers: { Authorization: 'Bearer top-secret' } }));
    expect(renewAuthToken).not.toHaveBeenCalled();
  });
});

describe('time-outs', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  const runToFailure = async (call: (client: VellomireApiClient) => Promise<unknown>) => {
    const reports: TimeoutReport[] = [];
    const { client, sent } = createClient([{ hangs: 'before' }], {
      timeoutRetryDecayFactor: 0.3,
      onTimeout: report => reports.push(report),
      checkOffline: () => never,
    });
    const failure = failureOf(call(client));
    await jest.advanceTimersByTimeAsync(60_000);
    expect(await failure).toMatchObject({ hasTimedOut: true, isOffline: false });
    expect(sent.every(({ signal }) => signal.aborted)).toBe(true);
    return reports.map(report => report.timeSinceRequestStart);
  };

  test('a read is retried with shrinking timeouts, a write never', async () => {
    expect(await runToFailure(client => client.getUnseen({ timeout: 10_000 }))).toEqual([10_000, 3000]);
    expect(await runToFailure(client => client.getUnseen({ timeout: 3000 }))).toEqual([3000]);
    expect(await runToFailure(client => client.getUnseen())).toEqual([15_000, 4500, 1350]);
    expect(await runToFailure(client => client.createQuib({ text: 'gm' }, { timeout: 10_000 }))).toEqual([
      10_000,
    ]);
    expect(await runToFailure(client => client.createQuib({ text: 'gm' }))).toEqual([30_000]);
  });
});

describe('opposite writes', () => {
  const memes = { feedKey: 'memes' };
  const target = { targetZun: 2 };
  const pairs: [string, (client: VellomireApiClient) => Promise<unknown>[], string][] = [
    [
      'with the same body',
      client => [client.createFeedFollow(memes), client.deleteFeedFollow(memes)],
      'DELETE {"feedKey":"memes"}',
    ],
    [
      'with the same target',
      client => [
        client.removeVisibilityRestrictions(target),
        client.limitVisibility({ ...target, block: true }, { target }),
      ],
      'POST {"targetZun":2,"block":true}',
    ],
  ];

  test.each(pairs)('%s arrive in the order of the calls, even if the first fails', async (_, call, last) => {
    const arrived: string[] = [];
    let respond = () => {};
    const { client } = createClient([{}], {
      fetch: (async (_: string, { method, body }: Sent) => {
        arrived.push(`${method} ${body}`);
        if (arrived.length === 1) await new Promise<void>(resolve => (respond = resolve));
        return { status: 500, text: async () => '{}' };
      }) as unknown as typeof fetch,
    });
    const failures = call(client).map(failureOf);
    await failureOf(client.deleteFeedFollow({ feedKey: 'walks' }));
    expect(arrived).toEqual([expect.anything(), 'DELETE {"feedKey":"walks"}']);
    respond();
    await Promise.all(failures);
    expect(arrived.slice(2)).toEqual([last]);
  });

  test.each(pairs)('%s are both aborted', async (_, call) => {
    const { client, sent } = createClient([{ hangs: 'before' }]);
    const failures = call(client).map(failureOf);
    client.abortAll();
    for (const failure of failures) expect(await failure).toMatchObject({ wasAborted: true });
    expect(sent).toEqual([]);
  });
});

test('aborting ends every request in flight and leaves later ones alone', async () => {
  const checkOffline = jest.fn(async () => true);
  const { client, sent } = createClient([{ hangs: 'before' }, { hangs: 'within the answer' }, {}], {
    checkOffline,
    timeoutRetryDecayFactor: 0.3,
  });
  const failures = [failureOf(client.getUnseen()), failureOf(client.getUserAppContext())];
  await Promise.resolve();

  let giveToken = (_: undefined) => {};
  client.updateOptions({ getAuthToken: () => new Promise(resolve => (giveToken = resolve)) });
  failures.push(failureOf(client.deleteContacts()));
  await new Promise(resolve => setTimeout(resolve));

  client.abortAll();
  giveToken(undefined);
  for (const failure of failures) {
    expect(await failure).toMatchObject({ wasAborted: true, hasTimedOut: false, isOffline: false });
  }
  expect(checkOffline).not.toHaveBeenCalled();
  expect(sent).toHaveLength(2);

  client.updateOptions({ getAuthToken: undefined });
  await expect(client.getClientConfig()).resolves.toMatchObject({ status: 200 });
});
