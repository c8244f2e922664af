/*
 * Starts whole backends with an extra area beside the standard ones, and checks over HTTP and
 * WebSocket how an area plugs in. The `notes` state is the probe: the seed, the routes and the
 * stream handler append to it, and its length feeds the app context and the unseen counts, so one
 * number shows what has been recorded so far. The last test needs no server and checks query
 * conversion by value and by type.
 */
import { once } from 'node:events';
import { WebSocket } from 'ws';
import { get } from '@/api/operations/operation';
import { areas } from '../areas';
import { pushUnseen } from '../notifications/unseen';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { backendClient, signedIn } from '../testing/backendClient';
import { type Area, jsonRoute } from './area';
import { done } from './handler';
import { parseQuery } from './query';
import { defineState } from './state';

const cleanedUp: string[][] = [];
const notes = defineState(
  (): string[] => [],
  slice => cleanedUp.push(slice),
);

const notesArea: Area = {
  // Runs again on reset, so the new state starts with one note rather than none.
  seed: ({ state }) => void notes(state).push('seed'),
  routes: {
    '* /__test/notes/*': jsonRoute(({ state, url }) => notes(state).push(url.pathname.split('/').at(-1)!)),
    'GET /__test/notes/all': jsonRoute(({ state }) => notes(state)),
  },
  streamHandlers: {
    note: context => {
      // The note is stored before the push, so that the pushed count includes it.
      notes(context.state).push(`${context.viewer.username}: ${context.message.data}`);
      pushUnseen(context, context.viewer);
    },
  },
  appContext: ({ state }) => ({ userBoost: { endsAt: notes(state).length } }),
  unseen: ({ state }) => ({ inboxCount: notes(state).length }),
};

/**
 * `next` only hears messages that arrive after it is called; earlier ones are lost. Call it
 * before, or in the same tick as, whatever triggers the message.
 */
const connect = async (url: string, token?: string) => {
  const socket = new WebSocket(`${url.replace('http', 'ws')}/stream`);
  await once(socket, 'open');
  const send = (message: object) => socket.send(JSON.stringify(message));
  if (token) send({ messageType: 'authenticate', data: `Bearer ${token}` });
  return { send, next: async () => JSON.parse(String((await once(socket, 'message'))[0])) };
};

// The order of the two areas in each message comes from the registry, which collects public
// handlers before member handlers. That is why "extra" comes first in the second case, although it
// is listed last.
test.each<[string, Area]>([
  ['handler "getUnseen" in notifications and extra', { handlers: [{ getUnseen: jest.fn() }] }],
  ['handler "getUnseen" in extra and notifications', { publicHandlers: [{ getUnseen: jest.fn() }] }],
  ['handler "getHealth" in app and extra', { publicHandlers: [{ getHealth: () => done }] }],
  ['route "POST /__test/reset" in switches and extra', { routes: { 'POST /__test/reset': jest.fn() } }],
])('start fails on a duplicate %s', async (message, extra) => {
  await expect(startBackend({}, { ...areas, extra })).rejects.toThrow(message);
});

test("an area's state belongs to one backend, and is cleaned up on reset and on close", async () => {
  cleanedUp.length = 0;
  const [first, second] = await Promise.all([1, 2].map(() => startBackend({}, { ...areas, notesArea })));
  const { send } = backendClient(first!.url);
  await send('PUT', '/__test/notes/added');
  expect((await send('GET', '/__test/notes/all')).body).toEqual(['seed', 'added']);
  expect((await backendClient(second!.url).send('GET', '/__test/notes/all')).body).toEqual(['seed']);

  await send('POST', '/__test/reset');
  // Only the first backend was reset, so the second one's notes are not here.
  expect(cleanedUp).toEqual([['seed', 'added']]);
  await Promise.all([first!.close(), second!.close()]);
  // The reset seeded the first backend anew, so closing both adds two lists that hold just the
  // seed.
  expect(cleanedUp).toEqual([['seed', 'added'], ['seed'], ['seed']]);
});

test('an area receives stream messages, pushes to one person, and adds to the shared responses', async () => {
  const backend = await startBackend({}, { ...areas, notesArea });
  try {
    const client = await signedIn(backend.url);
    const anonymous = await connect(backend.url);
    const juniper = await connect(backend.url, client.bearer);
    const tove = await connect(backend.url, (await signedIn(backend.url, keyOf('tove'))).bearer);
    const inboxCountAfterNote = async (sender: typeof tove) => {
      sender.send({ messageType: 'note', data: 'hello' });
      // The message's `data` is itself a JSON string, hence the second parse.
      return JSON.parse((await sender.next()).data).inboxCount;
    };
    anonymous.send({ messageType: 'note', data: 'ignored' });
    // The seed and this note make 2; the anonymous note would have made it 3.
    expect(await inboxCountAfterNote(tove)).toBe(2);
    // Listening starts before juniper's note, so an unseen push that wrongly reached tove would
    // arrive here first, instead of "for-all".
    const toveNext = tove.next();
    expect(await inboxCountAfterNote(juniper)).toBe(3);
    await client.send('POST', '/__test/push', { messageType: 'for-all' });
    expect(await toveNext).toEqual({ messageType: 'for-all' });

    expect((await client.send('GET', '/__test/notes/all')).body).toEqual([
      'seed',
      'tove: hello',
      'juniper: hello',
    ]);
    expect((await client.call('getUnseen')).result.inboxCount).toBe(3);
    expect((await client.call('getUserAppContext')).result.context).toMatchObject({
      userBoost: { endsAt: 3 },
      canAddLinks: true,
    });
  } finally {
    await backend.close();
  }
});

test('query values are converted as the operation declares', () => {
  type Input = { zun: number; exact?: boolean; keys: string[]; q: string };
  const operation = get<Input>('/search', { zun: 'number', exact: 'boolean', keys: 'list' });
  const parse = (query: string) => parseQuery(operation, new URLSearchParams(query));
  // `q` is not declared, so "12" stays a string, as does the cursor; `limit` is converted without
  // being declared by this operation.
  expect(parse('zun=7&exact=false&keys=a,b&q=12&limit=5&cursor=10')).toEqual({
    zun: 7,
    exact: false,
    keys: ['a', 'b'],
    q: '12',
    limit: 5,
    cursor: '10',
  });
  for (const query of ['zun=seven', 'zun=', 'exact=1']) expect(() => parse(query)).toThrow('must be a');

  // @ts-expect-error: the declaration is required
  get<Input>('/search');
  // @ts-expect-error: optional fields too
  get<Input>('/search', { zun: 'number', keys: 'list' });
});
