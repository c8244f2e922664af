import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.close());

const as = (username: string) => signedIn(backend.url, keyOf(username));
const post = async (text: string) =>
  (await (await as('pilar')).call('createQuib', { text, embeds: [] })).result.quib;

test('each person installs up to five actions, and can run only those', async () => {
  const [quill, dot] = [await as('quill'), await as('dot')];
  const installed = async (client = quill) =>
    (await client.call('getUserAppContext')).result.context.quibActions ?? [];
  const add = (address: string, replaceId?: string) =>
    quill.call('addQuibAction', { actionUrl: `https://${address}`, replaceId });

  for (const address of ['tally.example/words', 'larder.example/save', 'attic.example/keep'])
    await add(address);
  expect((await add('almanac.example/add')).errors[0]?.reason).toBe('action_limit_reached');
  expect((await add('almanac.example/add', (await installed(dot))[0]?.id)).status).toBe(404);
  await add('almanac.example/add', (await installed())[0]?.id);
  expect((await installed()).map(({ octicon }) => octicon)).toEqual([
    'calendar',
    'unmute',
    'number',
    'book',
    'archive',
  ]);

  const { hash, author } = await post('Three short words');
  const run = { quibHash: hash, quibZun: author.zun, quibActionPostUrl: 'https://tally.example/words' };
  expect((await quill.call('postQuibAction', run)).result.response).toMatchObject({ message: 'Words: 3' });
  expect((await dot.call('postQuibAction', run)).status).toBe(403);
});

test('a tip counts once for each key, and needs the zints', async () => {
  const { hash: quibHash } = await post('Worth a coin');
  const [quill, dot] = [await as('quill'), await as('dot')];
  const tip = { quibHash, zintsAmount: 10, idempotencyKey: 'first' };
  await Promise.all([quill.call('tipQuib', tip), quill.call('tipQuib', tip)]);
  expect((await dot.call('tipQuib', tip)).errors[0]?.reason).toBe('insufficient_zints');
  const { result } = await quill.call('getUserQuib', { username: 'pilar', hashPrefix: quibHash });
  expect(result.quib).toMatchObject({ zintsTipped: 10, viewerContext: { zintsTipped: 10 } });
});

test('the shareable image escapes a quib’s text', async () => {
  const { hash } = await post('<script>alert(1)</script>');
  const image = await (await fetch(`${backend.url}/v2/quib-image?quibHash=${hash}`)).text();
  expect(image).toContain('alert(1)');
  expect(image).not.toContain('<script');
});
