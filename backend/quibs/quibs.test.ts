import type { QuibRecord } from '@/api/records/QuibRecord';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';
import { webOrigin } from '../webOrigin';

let backend: Awaited<ReturnType<typeof startBackend>>;
let client: Awaited<ReturnType<typeof signedIn>>;
beforeAll(async () => {
  backend = await startBackend();
  client = await signedIn(backend.url);
});
afterAll(() => backend.close());

const home = { feedKey: 'home', feedType: 'default' };

const wholeFeed = async () => {
  const { result } = await client.call('getFeedItems', home);
  const { items, latestMainQuibTimestamp } = result;
  for (let page = 0; page < 100; page += 1) {
    const more = await client.call('getFeedItems', {
      ...home,
      olderThan: latestMainQuibTimestamp,
      latestMainQuibTimestamp,
      excludeItemIdPrefixes: items.map(({ id }) => id.slice(2, 10)),
    });
    if (more.result.items.length === 0) return items;
    items.push(...more.result.items);
  }
  throw new Error('The feed never ends');
};

test('the home feed has several pages, no duplicates and every kind of embed', async () => {
  const items = await wholeFeed();
  const quibs = items.map(({ quib }) => quib);
  expect(items.length).toBeGreaterThan(60);
  expect(new Set(items.map(({ id }) => id)).size).toBe(items.length);

  const embeds = quibs.map(quib => quib.embeds!);
  const kinds = {
    pictures: [1, 2, 4].map(count => embeds.filter(({ images }) => images.length === count).length),
    videos: embeds.filter(({ videos }) => videos?.length).length,
    tokens: embeds.filter(({ urls }) => urls[0]?.token).length,
    apps: embeds.filter(({ urls }) => urls[0]?.openGraph.frameEmbedNext).length,
    frames: embeds.filter(({ urls }) => urls[0]?.openGraph.frame).length,
    quotes: embeds.filter(({ quibs: quoted }) => quoted?.length).length,
    unknowns: embeds.filter(({ unknowns }) => unknowns.length).length,
    groups: embeds.filter(({ groupInvites }) => groupInvites?.length).length,
    requibs: quibs.filter(({ requib }) => requib).length,
    blocked: quibs.filter(({ author }) => author.viewerContext?.blockedBy).length,
  };
  expect(Object.entries(kinds).filter(([, count]) => [count].flat().includes(0))).toEqual([]);

  const picture = await fetch(embeds.find(({ images }) => images.length)!.images[0]!.url);
  expect(picture.headers.get('content-type')).toMatch(/^image/);
});

test('likes, bookmarks, follows and deletions show in later reads', async () => {
  const { result } = await client.call('getFeedItems', { feedKey: 'cats', feedType: 'default' });
  const { hash: quibHash, reactions, author } = result.items[0]!.quib;
  const read = async () => (await client.call('getThread', { quibHash })).result.quibs[0]!;

  await client.call('createQuibLike', { quibHash });
  await client.call('createQuibLike', { quibHash });
  expect(await read()).toMatchObject({
    reactions: { count: reactions.count + 1 },
    viewerContext: { reacted: true },
  });
  const { result: liked } = await client.call('getQuibLikes', { quibHash });
  expect(liked.likes[0]?.reactor.username).toBe('juniper');
  await client.call('deleteQuibLike', { quibHash });
  expect((await read()).reactions).toEqual(reactions);

  await client.call('bookmarkQuib', { quibHash });
  expect((await client.call('getBookmarkedQuibs', {})).result.bookmarks[0]?.hash).toBe(quibHash);

  await client.call('deleteFollow', { targetZun: author.zun });
  expect((await read()).author.viewerContext?.following).toBe(false);

  const { result: written } = await client.call('createQuib', {
    text: 'hello @nim',
    parent: { hash: quibHash },
  });
  const reply = written.quib.hash;
  expect((await client.call('deleteQuib', { quibHash })).status).toBe(403);
  await client.call('deleteQuib', { quibHash: reply });
  expect((await client.call('getThread', { quibHash: reply })).status).toBe(404);
});

test('a link to a quib quotes it', async () => {
  const { result } = await client.call('getFeedItems', { feedKey: 'cats', feedType: 'default' });
  const { hash, author } = result.items[0]!.quib;
  const embeds = [`${webOrigin}/${author.username}/${hash.slice(0, 10)}`, 'https://example.com/a'];
  const preview = (await client.call('processQuibAttachments', { embeds })).result.embeds;
  expect(preview?.quibs?.[0]?.hash).toBe(hash);
  expect(preview?.urls.map(({ openGraph }) => openGraph.url)).toEqual(embeds);

  const { quib } = (await client.call('createQuib', { text: 'this', embeds })).result;
  expect((await client.call('getQuibQuotes', { quibHash: hash })).result.quotes[0]?.hash).toBe(quib.hash);
});

test('a long thread is paginated, and hidden replies are listed separately', async () => {
  const items = await wholeFeed();
  const root = items.find(({ quib }) => quib.text.startsWith('Found one (1) red mitten'))!.quib;
  const all: QuibRecord[] = [];
  let cursor: string | undefined;
  do {
    const page = await client.call('getThread', { quibHash: root.hash, limit: 5, ...(cursor && { cursor }) });
    expect(page.result.hasHiddenReplies).toBe(true);
    all.push(...page.result.quibs);
    cursor = page.next?.cursor;
    expect(all.length).toBeLessThan(1_000);
  } while (cursor);
  const hashes = all.map(({ hash }) => hash);
  expect(hashes[0]).toBe(root.hash);
  expect(new Set(hashes).size).toBe(hashes.length);

  const hidden = await client.call('getUserThreadHiddenReplies', { focusedQuibHash: root.hash });
  expect(hidden.result.quibs).toHaveLength(2);
  expect(hashes).not.toContain(hidden.result.quibs[0]?.hash);

  const deep = all.find(({ parentHash }) => parentHash && parentHash !== root.hash)!;
  const { result } = await client.call('getThread', { quibHash: deep.hash });
  expect(result.quibs.slice(0, 3).map(({ hash }) => hash)).toEqual([root.hash, deep.parentHash, deep.hash]);

  const fullWithoutReplies = await client.call('getThread', { quibHash: deep.hash, limit: 3 });
  expect(fullWithoutReplies.result.quibs[3]?.parentHash).toBe(deep.hash);
});
