/*
 * Checks the `/__test/` endpoints through which tests steer the backend: setting rules, resetting,
 * reading recorded requests, pushing messages and posting quibs. All tests share one backend, so
 * rules and recorded requests last from one test to the next unless a test clears them.
 */
import { once } from 'node:events';
import { WebSocket } from 'ws';
import { eventually } from '@/testing/eventually';
import { startBackend } from './startBackend';
import { backendClient, signedIn } from './testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.close());

const callSwitch = (name: string, body?: unknown) =>
  backendClient(backend.url).send('POST', `/__test/${name}`, body);

test('start rejects when the port is taken', async () => {
  const port = Number(new URL(backend.url).port);
  await expect(startBackend({ port })).rejects.toThrow('EADDRINUSE');
});

test('a rule delays, fails or replaces a response the given number of times', async () => {
  const client = backendClient(backend.url);
  const operation = 'GET /v2/client-config';
  // Both rules name the same operation, and the first with uses left applies. The three calls
  // below therefore get the 503, then the delayed replacement with status 200, then the real
  // answer.
  await callSwitch('rules', [
    { operation, status: 503, times: 1 },
    { operation, body: { result: { server: { maintenance: true } } }, delay: 60, times: 1 },
  ]);
  expect((await client.call('getClientConfig')).status).toBe(503);
  const askedAt = Date.now();
  expect((await client.call('getClientConfig')).result.server).toEqual({ maintenance: true });
  // Slightly less than the 60 ms delay, to allow for timer and clock rounding.
  expect(Date.now() - askedAt).toBeGreaterThanOrEqual(55);
  expect((await client.call('getClientConfig')).result.server).toEqual({ maintenance: false });

  // With -1 the backend never responds, so the client's own 80 ms timeout has to end the request.
  await callSwitch('rules', [{ operation, delay: -1 }]);
  const impatient = fetch(`${backend.url}/v2/client-config`, { signal: AbortSignal.timeout(80) });
  await expect(impatient).rejects.toThrow();
  // The last rule has no `times` and would leave later requests for the client config hanging.
  await callSwitch('rules', []);
});

test('a failed write changes nothing, and all requests are recorded', async () => {
  // Also empties the recorded requests, so that the list checked below starts with this test's
  // sign-in.
  await callSwitch('reset');
  const client = await signedIn(backend.url);
  await callSwitch('rules', [
    { operation: 'PUT /v2/user-preferences', status: 500 },
    { operation: 'PUT /v2/follows', status: 500 },
  ]);
  const { result } = await client.call('getFeedItems', {
    feedKey: 'home',
    feedType: 'default',
    includeUserSuggestions: true,
  });
  const { zun } = result.suggestedUsers![0]!;
  expect((await client.call('createFollow', { targetZun: zun })).status).toBe(500);
  // The stored relation is read back, since the 500 alone wouldn't show that nothing was written.
  expect((await client.call('getUser', { zun })).result.user.viewerContext?.following).toBe(false);

  const { body } = await client.send('GET', '/__test/requests');
  // An array has to match in length too: exactly these four requests, without the calls to
  // `/__test/` itself. Query values are recorded as strings, hence `String(zun)`.
  expect(body).toMatchObject([
    { operation: 'PUT /v2/onboarding-state', status: 200 },
    { operation: 'POST /v2/feed-items', status: 200, body: { feedKey: 'home' } },
    { operation: 'PUT /v2/follows', status: 500 },
    { operation: 'GET /v2/user', status: 200, query: { zun: String(zun) } },
  ]);
});

test('a reset restores the seeds and keeps the seeded account signed in', async () => {
  const client = await signedIn(backend.url);
  const { result } = await client.call('createQuib', { text: 'soon gone' });
  await callSwitch('reset');
  // The client from before the reset asks again: the 404 shows that its quib is gone.
  expect((await client.call('getThread', { quibHash: result.quib.hash })).status).toBe(404);
});

test('pushed messages and new posts reach authenticated streams only', async () => {
  const client = await signedIn(backend.url);
  const stranger = new WebSocket(`${backend.url.replace('http', 'ws')}/stream`);
  const socket = new WebSocket(`${backend.url.replace('http', 'ws')}/stream`);
  // `ws` throws on sending while a socket is still connecting, so both have to be open first.
  await Promise.all([once(socket, 'open'), once(stranger, 'open')]);
  stranger.send(JSON.stringify({ messageType: 'authenticate', data: 'Bearer made-up' }));
  await once(stranger, 'close');
  socket.send(JSON.stringify({ messageType: 'authenticate', data: `Bearer ${client.bearer}` }));

  // Listening starts before the push; a message that arrived earlier would be missed.
  let received = once(socket, 'message');
  // The test awaits no reply to the authentication, so it pushes again until one stream is
  // counted. Earlier attempts reach nobody.
  await eventually(async () =>
    expect((await callSwitch('push', { messageType: 'remote-siwv-request' })).body.streams).toBe(1),
  );
  expect(JSON.parse(String((await received)[0]))).toEqual({ messageType: 'remote-siwv-request' });

  // Marks the home feed as seen, so that the post below counts as new.
  await client.call('getFeedItems', { feedKey: 'home', feedType: 'default', updateState: true });
  received = once(socket, 'message');
  await callSwitch('quibs', [{ by: 'marsh', text: 'News.' }]);
  const { data } = JSON.parse(String((await received)[0]));
  // `data` is itself a JSON string inside the message and needs a second parse.
  expect(JSON.parse(data).channelFeedsUnseenStatus).toContainEqual({ channelKey: 'home', hasNewItems: true });
  socket.close();
});
