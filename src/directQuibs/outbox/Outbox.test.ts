/*
 * Runs the outbox against the real API client, cache and storage, with a fake backend in memory
 * and a fake clock. Each test builds a device from a function that picks the fate of every
 * request, signs in, queues messages and moves the clock with `pass`. It then compares what was
 * requested, what the backend holds, what the sender was told and what is still stored. Fates
 * change midway through variables that the function closes over. Storage outlives a device, so it
 * is emptied before each test.
 */
import { createQueryClient } from '@/api/cache/createQueryClient';
import type { Merges } from '@/api/cache/merges';
import { VellomireApiClient } from '@/api/client/VellomireApiClient';
import { buildDirectQuibInboxByAccountKey } from '@/api/directQuibs/inbox';
import type { InboxPages } from '@/api/directQuibs/inboxPages';
import { getCachedMessages } from '@/api/directQuibs/messageEdits';
import type { SendDirectQuibData } from '@/api/directQuibs/optimisticMessage';
import { asyncStore } from '@/platform/asyncStore';
import { createDrafts, draftsKey } from '@/state/directQuibs/createDrafts';
import { makeConversation, makeMessage, makeSendData } from '@/testing/makeDirectQuib';
import { createOutbox } from './createOutbox';
import { storedQueue } from './storedQueue';

jest.mock('@/errors/trackError');

/**
 * Only `ok`, `slow` and `lostResponse` store the message. `slow` stores at once but answers after
 * 5 seconds, and `lostResponse` stores and then rejects. `offline` rejects, and `timeout` never
 * settles. A number answers with that status and a JSON body; an object answers with its raw text,
 * with status 200 unless it names another.
 */
type Fate =
  'ok' | 'slow' | 'offline' | 'timeout' | 'lostResponse' | number | { text: string; status?: number };
type Request = {
  path: string;
  zun: number;
  messageId: string;
  conversationId: string;
  recipientZuns?: number[];
};

const sendPath = '/v2/direct-quib-send';
const categoryPath = '/v2/direct-quib-conversation-categorization';

/**
 * The async variant lets promises settle between timers. The outbox awaits storage and requests
 * between its timers, so a synchronous advance would leave it stuck at the first await.
 */
const pass = (milliseconds: number) => jest.advanceTimersByTimeAsync(milliseconds);
const respond = (status: number, body: unknown) => ({ status, text: async () => JSON.stringify(body) });

/** A device with the real API client, cache and storage, and a backend that stores each message id once. */
const createDevice = (fateOf: (request: Request) => Fate) => {
  const requests: Request[] = [];
  // A map keeps insertion order, so its keys tell in which order messages arrived.
  const held = new Map<string, Request>();
  const dropped: string[] = [];

  const fetchResponse = async (url: string, init: { body?: string; headers: Record<string, string> }) => {
    const { pathname: path, searchParams } = new URL(url);
    // `signIn` uses the account's number as its token, so the backend can see which account a
    // request went out as.
    const zun = Number(init.headers.Authorization?.replace('Bearer ', ''));
    const request: Request = {
      path,
      zun,
      ...Object.fromEntries(searchParams),
      ...JSON.parse(init.body ?? '{}'),
    };
    // Recorded before its fate is known, so failed attempts count in `sent` too.
    requests.push(request);
    const fate = fateOf(request);
    if (typeof fate === 'number') return respond(fate, { errors: [] });
    if (typeof fate === 'object') return { status: fate.status ?? 200, text: async () => fate.text };
    if (fate === 'offline') throw new Error('Offline');
    if (fate === 'timeout') return new Promise(() => {});
    // Storing comes before the lost response and the slow wait, so in both cases the message has
    // arrived although the sender doesn't know yet. A repeated id leaves the first copy and its
    // place in the order alone.
    if (path === sendPath && !held.has(request.messageId)) held.set(request.messageId, request);
    if (fate === 'lostResponse') throw new Error('Connection reset');
    if (fate === 'slow') await new Promise(resolve => setTimeout(resolve, 5000));
    // Other paths get this answer too. For a delivery check, an empty list means that the message
    // never arrived.
    return respond(200, {
      result: { messages: held.has(request.messageId) ? [makeMessage(request.messageId)] : [] },
    });
  };

  const apiClient = new VellomireApiClient({
    baseUrl: 'https://api.test',
    fetch: fetchResponse as unknown as typeof fetch,
  });
  const queryClient = createQueryClient();

  // Points the client at the account before creating its outbox, and doesn't stop an earlier
  // outbox; that is up to the test. The listener is set before the start, because without one no
  // message is dropped.
  const signIn = (zun: number) => {
    apiClient.updateOptions({ meta: { zun }, getAuthToken: async () => ({ secret: String(zun) }) });
    const outbox = createOutbox(zun, { apiClient, queryClient, merge: {} as Merges });
    const stopTelling = outbox.onDropped(async ({ messageId }) => dropped.push(messageId));
    outbox.start();
    return Object.assign(outbox, { stopTelling });
  };

  const sent = () => requests.filter(({ path }) => path === sendPath).map(({ messageId }) => messageId);
  const cachedIds = () => getCachedMessages(queryClient, '1-2').map(({ messageId }) => messageId);
  return { apiClient, queryClient, signIn, requests, held, dropped, sent, cachedIds };
};

beforeEach(async () => {
  jest.useFakeTimers();
  await asyncStore.clear();
});
afterEach(() => {
  // Outboxes that are never stopped leave retry timers behind. They have to be cleared while the
  // fake clock is still installed.
  jest.clearAllTimers();
  jest.useRealTimers();
});

test('stored messages go out first, one at a time and once each, and show newest first', async () => {
  for (const id of ['a', 'b', 'c']) await storedQueue.add(makeSendData(id));
  const device = createDevice(({ messageId }) => (messageId === 'b' ? 'slow' : 'ok'));
  const outbox = device.signIn(1);
  // Queued while the first round is still loading the stored messages, which are put in front of
  // it.
  void outbox.enqueue({ data: makeSendData('d') });

  // At 4 seconds `a` is done and `b`, which takes 5, is still running, so `c` and `d` haven't been
  // tried.
  await pass(4000);
  expect(device.sent()).toEqual(['a', 'b']);
  expect(outbox.getPendingCopies().map(({ messageId }) => messageId)).toEqual(['d', 'c', 'b']);

  await pass(60_000);
  expect(device.sent()).toEqual(['a', 'b', 'c', 'd']);
  expect(await storedQueue.load(1)).toEqual([]);
});

test('one write takes a sent text from its draft into the queue, and only then does it go out', async () => {
  const conversationId = '1-2';
  const storedDrafts = async () => JSON.parse((await asyncStore.getItem(draftsKey(1)))!);
  const drafts = createDrafts(1);
  await drafts.saveDraft({ conversationId, text: 'Came back\nHello ' });
  const device = createDevice(() => 'offline');
  const outbox = device.signIn(1);
  // Lets the first, empty round end before storage is held up.
  await pass(1000);

  const { multiSet } = asyncStore;
  // Holds back the write until the test resolves it. The real `multiSet` is taken first, since the
  // spy replaces it.
  const storage = Promise.withResolvers<void>();
  const write = jest
    .spyOn(asyncStore, 'multiSet')
    .mockImplementation(entries => storage.promise.then(() => multiSet(entries)));
  void outbox.enqueue({ data: makeSendData('a', { message: 'Hello' }), text: 'Hello ' });
  // Asked for while the write is still pending, so it has to apply to the draft as that write
  // leaves it.
  void drafts.replaceEnd({ conversationId, former: 'Hello ', next: 'Next' });
  // One second is well within the 5 that the outbox waits for storage; after those it would send
  // without it.
  await pass(1000);
  expect(device.sent()).toEqual([]);
  expect(await storedDrafts()).toEqual({ [conversationId]: 'Came back\nHello ' });

  storage.resolve();
  await pass(1000);
  // The first write carries both keys: `Hello ` is cut from the draft, leaving `Came back`, and
  // the message joins the queue. Were they separate writes, a restart in between could lose the
  // text or show it twice.
  expect(Object.fromEntries(write.mock.calls[0]![0])).toEqual({
    [draftsKey(1)]: JSON.stringify({ [conversationId]: 'Came back' }),
    'pending-direct-quibs-1': expect.stringContaining('"Hello"'),
  });
  write.mockRestore();
  // Only one attempt, as the next round starts 3 seconds after the failed one.
  expect(device.sent()).toEqual(['a']);
  expect(await storedDrafts()).toEqual({ [conversationId]: 'Came back\nNext' });
});

test('a message that fails once still arrives before the next of its conversation', async () => {
  let hasFailed = false;
  const device = createDevice(({ messageId }) => {
    if (messageId !== 'first' || hasFailed) return 'ok';
    hasFailed = true;
    return 500;
  });
  const outbox = device.signIn(1);
  for (const id of ['first', 'second']) void outbox.enqueue({ data: makeSendData(id) });
  // `first` fails in the first round and holds back `second`, but not another conversation, so
  // `elsewhere` arrives before both.
  void outbox.enqueue({ data: makeSendData('elsewhere', { conversationId: '1-3' }) });
  await pass(10_000);
  expect([...device.held.keys()]).toEqual(['elsewhere', 'first', 'second']);
});

test('messages arrive in order after a bad connection', async () => {
  let isBad = true;
  const device = createDevice(() => (isBad ? 'timeout' : 'ok'));
  const outbox = device.signIn(1);
  for (const id of ['first', 'second', 'third']) void outbox.enqueue({ data: makeSendData(id) });
  // For two minutes no attempt succeeds, yet `first` may not be overtaken or given up.
  await pass(120_000);
  isBad = false;
  await pass(60_000);
  expect([...device.held.keys()]).toEqual(['first', 'second', 'third']);
});

test.each<Fate>([500, 'timeout'])('a message that always ends in %s lets the later ones pass', async fate => {
  const device = createDevice(({ messageId }) => (messageId === 'stuck' ? fate : 'ok'));
  const outbox = device.signIn(1);
  for (const id of ['stuck', 'later']) void outbox.enqueue({ data: makeSendData(id) });
  // A failure holds back its conversation only for a while. Neither fate stores `stuck`, so
  // `later` alone is held.
  await pass(600_000);
  expect([...device.held.keys()]).toEqual(['later']);
});

test('offline, replies to a request are never given up and edit the cache once', async () => {
  let fate: Fate = 'offline';
  // Only sends are offline; moving the conversation out of the requests succeeds.
  const { signIn, queryClient, requests, dropped, cachedIds } = createDevice(({ path }) =>
    path === sendPath ? fate : 'ok',
  );
  const inboxKey = buildDirectQuibInboxByAccountKey({ zun: 1, category: 'default' });
  queryClient.setQueryData(inboxKey, {
    pages: [{ result: { conversations: [], requestsCount: 3 } }],
    pageParams: [undefined],
  });
  queryClient.setQueryData(['directQuibConversation', '1-2'], {
    result: { conversation: makeConversation('1-2', { viewerContext: { category: 'request' } }) },
  });

  const outbox = signIn(1);
  for (const id of ['one', 'two'])
    void outbox.enqueue({ data: makeSendData(id, { conversationCategory: 'request' }) });
  // Time for many rounds, since an offline attempt fails at once and the next round follows 3
  // seconds later.
  await pass(60_000);
  expect(dropped).toEqual([]);
  expect(cachedIds()).toEqual(['two', 'one']);
  // From 3 to 2: both replies are in one conversation, which leaves the requests once, however
  // many attempts follow.
  expect(queryClient.getQueryData<InboxPages>(inboxKey)?.pages[0]?.result.requestsCount).toBe(2);
  // One for each message, not one for each attempt.
  expect(requests.filter(({ path }) => path === categoryPath)).toHaveLength(2);

  fate = 'ok';
  // As long as the pause between rounds, so the next round falls within it.
  await pass(3000);
  expect(getCachedMessages(queryClient, '1-2')).toMatchObject([
    { messageId: 'two', viewerContext: { isOptimistic: false } },
    { messageId: 'one', viewerContext: { isOptimistic: false } },
  ]);
});

test.each<[string, Fate, string[]]>([
  ...[400, 403, 404, 413, 422].map((status): [string, Fate, string[]] => [
    `a message refused with ${status} is withdrawn and its sender told`,
    status,
    ['bad'],
  ]),
  ['so is one that a proxy finds too large', { status: 413, text: '<html>' }, ['bad']],
  ['so is one that keeps failing while others get through', 500, ['bad']],
  ['one that arrived, with every response lost, stays', 'lostResponse', []],
])('%s', async (_, fate, told) => {
  // Only sends of `bad` fail. The check for whether it arrived gets a true answer, which separates
  // `lostResponse` from the rest.
  const device = createDevice(({ path, messageId }) =>
    path === sendPath && messageId === 'bad' ? fate : 'ok',
  );
  const outbox = device.signIn(1);
  for (const id of ['bad', 'b']) void outbox.enqueue({ data: makeSendData(id) });
  // These succeed in another conversation. Without such successes, repeated failures could be the
  // connection's fault, and `bad` would be kept.
  for (const id of ['c', 'd']) void outbox.enqueue({ data: makeSendData(id, { conversationId: '1-3' }) });
  await pass(60_000);

  const isRetried = fate === 500 || fate === 'lostResponse';
  // A refusal is final after one attempt; the other failures take three before the outbox checks
  // for delivery.
  expect(device.sent().filter(id => id === 'bad')).toHaveLength(isRetried ? 3 : 1);
  expect(device.dropped).toEqual(told);
  expect(device.cachedIds().includes('bad')).toBe(!told.length);
  expect(await storedQueue.load(1)).toEqual([]);
});

test.each<Fate>([500, { status: 404, text: '<html>' }])(
  'a message isn’t given up while %j hides whether it arrived',
  async fate => {
    let canTell = false;
    const device = createDevice(({ path, messageId }) => {
      if (messageId !== 'bad') return 'ok';
      // The message arrives at the first attempt, but the sender never hears of it. The delivery
      // check then fails as well, and that must not pass for a no.
      if (path === sendPath) return 'lostResponse';
      return canTell ? 'ok' : fate;
    });
    const outbox = device.signIn(1);
    void outbox.enqueue({ data: makeSendData('bad') });
    for (const id of ['b', 'c']) void outbox.enqueue({ data: makeSendData(id, { conversationId: '1-3' }) });
    await pass(30_000);
    expect(await storedQueue.load(1)).toHaveLength(1);

    // Now the check finds the message, so it leaves the queue without its sender being told of a
    // failure.
    canTell = true;
    await pass(3000);
    expect(device.dropped).toEqual([]);
    expect(await storedQueue.load(1)).toEqual([]);
  },
);

// None of these shows that the backend took or refused the message: a 200 needs a usable body, and
// these statuses need the backend's own. A 413 differs, and counts as a refusal even with HTML.
test.each([
  ...['', '<html>', '{}', '{"result":"?"}', '{"result":{"success":false}}'].map(text => ({
    status: 200,
    text,
  })),
  // From a proxy or a captive portal.
  ...[400, 403, 404].map(status => ({ status, text: '<html>' })),
])(
  'a message answered with $status and the body "$text" stays queued, and goes out later',
  async response => {
    let fate: Fate = response;
    const device = createDevice(() => fate);
    void device.signIn(1).enqueue({ data: makeSendData('a') });
    await pass(10_000);
    expect(await storedQueue.load(1)).toHaveLength(1);
    expect(getCachedMessages(device.queryClient, '1-2')).toMatchObject([
      { viewerContext: { isOptimistic: true } },
    ]);

    fate = 'ok';
    await pass(3000);
    expect([...device.held.keys()]).toEqual(['a']);
    expect(await storedQueue.load(1)).toEqual([]);
  },
);

test('a refused message stays queued until its sender can be told', async () => {
  const outbox = createDevice(() => 403).signIn(1);
  // Takes the listener away before the first attempt, so the refused message can be neither
  // withdrawn nor removed.
  outbox.stopTelling();
  void outbox.enqueue({ data: makeSendData('a') });
  await pass(10_000);
  expect(await storedQueue.load(1)).toHaveLength(1);

  const tell = jest.fn();
  outbox.onDropped(tell);
  await pass(3000);
  expect(tell).toHaveBeenCalledTimes(1);
});

test('a cancelled message is never sent, and cancelling a running send says that it was too late', async () => {
  const device = createDevice(() => 'slow');
  const outbox = device.signIn(1);
  for (const id of ['running', 'waiting']) void outbox.enqueue({ data: makeSendData(id) });
  await pass(1000);
  // Not awaited yet: cancelling `running` resolves only when its send ends, at 5 seconds, and the
  // clock has to be moved for that.
  const outcomes = Promise.all(['running', 'waiting', 'unknown'].map(outbox.cancel));
  await pass(60_000);

  // `running` had an attempt that succeeded, `waiting` had none, and `unknown` was never queued.
  expect(await outcomes).toEqual([{ wasSent: true }, { wasSent: false }, undefined]);
  expect(device.sent()).toEqual(['running']);
  expect(await storedQueue.load(1)).toEqual([]);
});

test('through failures, restarts and account changes, each message arrives from its sender, or they are told', async () => {
  // A fixed seed makes each run draw the same numbers, so a failure can be repeated.
  let seed = 20_240_607;
  const random = (below: number) => {
    // The product stays below 2^53, so it is exact, and the seed never becomes 0. The first draw
    // gives 2,076,764,759, which modulo 5 is 4, so `m0` goes to recipient 14.
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % below;
  };
  // Repeats are weights: of twelve, six are `ok`, two are `slow`, and each kind of failure has
  // one.
  const fates: Fate[] = [
    'ok',
    'ok',
    'ok',
    'ok',
    'ok',
    'ok',
    'slow',
    'slow',
    'offline',
    'timeout',
    'lostResponse',
    500,
  ];
  // Sends of these ids are refused even in the calm at the end, so their senders have to be told.
  const hopeless = new Map<string, Fate>();
  let isCalm = false;
  const device = createDevice(
    ({ path, messageId }) =>
      (path === sendPath && hopeless.get(messageId)) || (isCalm ? 'ok' : fates[random(fates.length)]!),
  );

  let zun = 1;
  let outbox = device.signIn(zun);
  let former: typeof outbox | undefined;
  // Restarts the app for the same account, or changes to the other one. After a change the former
  // outbox keeps running while the client already signs requests as someone else, so it must
  // notice that by itself. The one before it is stopped first, so no account has two running
  // outboxes.
  const startOver = (nextZun: number, { aborts = true } = {}) => {
    if (aborts) device.apiClient.abortAll();
    former?.stop();
    former = outbox;
    // The client changes accounts before the former outbox is stopped; here that takes until the next change.
    if (nextZun === zun) former.stop();
    zun = nextZun;
    outbox = device.signIn(zun);
  };

  const written = new Map<string, SendDirectQuibData>();
  for (let count = 0; count < 400; count += 1) {
    const recipient = 10 + random(5);
    const data = makeSendData(`m${count}`, {
      zun,
      conversationId: `${zun}-${recipient}`,
      recipientZuns: [recipient],
      conversationCategory: random(3) ? 'default' : undefined,
    });
    // About one message in twenty, marked before it is queued so that its first attempt is refused
    // already.
    if (!random(20)) hopeless.set(data.messageId, 403);
    written.set(data.messageId, data);
    void outbox.enqueue({ data });
    await pass(random(12_000));
    // Of fifteen outcomes, 0 restarts and 1 changes the account, where `3 - zun` swaps 1 and 2.
    // Half of the changes leave running requests unaborted.
    const event = random(15);
    if (event === 0) startOver(zun);
    if (event === 1) startOver(3 - zun, { aborts: !!random(2) });
  }

  isCalm = true;
  // Each account gets two calm minutes to empty what its earlier outboxes left stored.
  for (const account of [1, 2]) {
    startOver(account);
    await pass(120_000);
    expect(await storedQueue.load(account)).toEqual([]);
  }

  // Every attempt, failed ones included, must have gone out as the account that wrote the message,
  // with its conversation and recipients unchanged.
  for (const { path, messageId, zun: account, conversationId, recipientZuns } of device.requests) {
    if (path === sendPath)
      expect(written.get(messageId)).toMatchObject({ zun: account, conversationId, recipientZuns });
  }
  // No message is lost: each one is held by the backend or its sender was told. The next two
  // checks add that nobody is told of a message that arrived, or told twice.
  expect([...written.keys()].filter(id => !device.held.has(id) && !device.dropped.includes(id))).toEqual([]);
  expect(device.dropped.filter(id => device.held.has(id))).toEqual([]);
  expect(new Set(device.dropped).size).toBe(device.dropped.length);
  expect(device.dropped).toEqual(expect.arrayContaining([...hopeless.keys()]));
  // Dropping everything would satisfy the checks above, so most of the 400 must really have
  // arrived.
  expect(device.held.size).toBeGreaterThan(300);
});
