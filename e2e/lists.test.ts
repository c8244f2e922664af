/*
 * Checks how lists of quibs cope with bad data, with pages that bring nothing new and with a page
 * that fails. Two tests answer requests from fixed bodies passed to `setRules`, and build these
 * with the helpers at the top. The last test posts real quibs through the backend and breaks only
 * the later pages inside the browser. Rules and routes are set before the screen that depends on
 * them is opened.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';
import { getQuibURL } from '@/routing/getQuibURL';
import { makeEmbeds, makeQuib } from '@/testing/makeQuib';
import { type App, startApp } from './startApp';
import { eventually, press, scroll, scrollTo, see, waitForFrames } from './steps';

const feedItems = 'POST /v2/feed-items';

/**
 * Pads to eight digits and repeats them five times, giving 40 digits: 1 becomes `0x` and then
 * `00000001` five times. Different numbers below 100,000,000 thus give different hashes.
 */
const hashOf = (number: number) => `0x${String(number).padStart(8, '0').repeat(5)}`;

/**
 * `fields` is spread last, so a test can overwrite any default, even with `undefined` or a
 * malformed value.
 */
const quib = (number: number, fields: object) =>
  makeQuib({ hash: hashOf(number), threadHash: hashOf(number), text: 'Odd', ...fields });

/** Sound quibs with malformed ones between them. */
const mixedQuibs = (fields: Partial<QuibRecord> = {}) => [
  quib(1, { ...fields, text: 'First sound one' }),
  ...[
    { author: undefined },
    { text: null },
    { embeds: {} },
    { embeds: { ...makeEmbeds(), quibs: [null] } },
    { replies: { count: 1, quibs: [null] }, text: {} },
  ].map((shape, index) => quib(index + 2, { ...fields, ...shape })),
  null,
  quib(9, { ...fields, text: 'Last sound one' }),
];

/**
 * Ids come from the position, so even a null quib sits in an item with an id of its own.
 */
const feedPage = (quibs: (QuibRecord | null)[]) => ({
  result: { latestMainQuibTimestamp: 1, items: quibs.map((quib, index) => ({ id: hashOf(index), quib })) },
});

const countFeedRequests = async (app: App) => (await app.requests(feedItems)).length;

test('malformed quibs cost only their own rows in the feed, a thread and a paged list', async () => {
  const app = await startApp();
  const root = quib(10, { text: 'The root' });
  // Malformed replies must stay malformed: null entries pass through, and a `text` that is null or
  // an object has no `replace` to call and is kept. Sound ones change from "Last sound one" to
  // "Last sound reply", which tells the thread from the feed.
  const replies = mixedQuibs({ parentHash: root.hash }).map(
    reply => reply && { ...reply, text: reply.text?.replace?.('one', 'reply') ?? reply.text },
  );
  await app.setRules([
    { operation: feedItems, body: feedPage([root, ...mixedQuibs()]) },
    { operation: 'GET /v2/thread-quibs', body: { result: { quibs: [root, ...replies] } } },
    { operation: 'GET /v2/bookmarked-quibs', body: { result: { bookmarks: mixedQuibs() } } },
  ]);

  const page = await app.open();
  await see(page, 'Last sound one');
  await press(page, page.getByText('The root'));
  await see(page, 'Last sound reply');

  await page.goto(`${app.url}/~/bookmarks`);
  await see(page, 'Bookmarks');
  await see(page, 'Last sound one');
});

test('a feed whose pages add nothing stops requesting until the reader scrolls', async () => {
  const app = await startApp();
  await app.setRules([{ operation: feedItems, body: feedPage([quib(1, { text: 'Again and again' })]) }]);
  const page = await app.open();
  await see(page, 'Again and again');

  const settledCount = await eventually(async () => {
    const count = await countFeedRequests(app);
    expect(count).toBeGreaterThan(3);
    await waitForFrames(page, 30);
    expect(await countFeedRequests(app)).toBe(count);
    // Playwright also counts elements beyond the viewport as visible, so spinners starting to the
    // right of the window are left out by their position.
    expect(
      await page
        .getByRole('progressbar')
        .filter({ visible: true })
        .evaluateAll(
          spinners => spinners.filter(spinner => spinner.getBoundingClientRect().x < innerWidth).length,
        ),
    ).toBe(0);
    return count;
  });
  expect(settledCount).toBeLessThan(10);

  await scroll(page, 100);
  await eventually(async () => expect(await countFeedRequests(app)).toBeGreaterThan(settledCount));
});

test('a quib leads to its quotes, and a later page of them that fails can be retried', async () => {
  const app = await startApp();
  const { hash: quibHash } = await app.post('pilar', 'Leek and potato tonight.');
  const embeds = [getQuibURL({ quibUsername: 'pilar', quibHash })];
  // Counts down so that "Spoon 1." is the newest and "Spoon 20." the oldest, which only a later
  // page holds.
  for (let number = 20; number > 0; number -= 1) await app.post('quill', `Spoon ${number}.`, { embeds });
  await app.call('quill', 'createQuibLike', { quibHash });
  const page = await app.open(`/~/conversations/${quibHash}`);
  const isLaterPage = (url: URL) => url.pathname === '/v2/quib-quotes' && url.searchParams.has('cursor');
  await page.route(isLaterPage, route => route.fulfill({ status: 500, json: {} }));

  await press(page, page.getByRole('link', { name: '20 quotes' }));
  await see(page, 'Spoon 1.');
  await scrollTo(page, 'Unstable connection');
  await page.unroute(isLaterPage);
  await press(page, 'Retry');
  await scrollTo(page, 'Spoon 20.');
});
