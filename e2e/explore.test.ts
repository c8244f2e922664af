/*
 * Drives the explore screen, starter packs and the trending tab in a browser, each test against an
 * app that it starts itself. A test prepares data by posting or calling operations under a
 * person's name, acts on the page, and then checks what the page shows or what the app has stored
 * or received. Rules make an operation fail on purpose, and an empty list of rules lifts them
 * again.
 */
import type { Page } from 'playwright-core';
import { seededZunOf, seedPeople } from '../backend/users/people';
import { startApp } from './startApp';
import {
  button,
  eventually,
  fill,
  holdRequests,
  isInViewport,
  loseNextResponse,
  press,
  scroll,
  see,
  seeNo,
} from './steps';

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const shown = (page: Page, role: 'button' | 'link', name: string | RegExp) =>
  page.getByRole(role, { name }).filter({ visible: true });

test('suggestions, search as you type, the four result tabs and recent searches', async () => {
  const app = await startApp();
  await app.post('dot', 'Okon says 50% of #tea & 🍵 is patience.');
  await app.post('gus', 'Has anybody seen okon?');
  const page = await app.open();
  await press(page, tab(page, 'Explore'));

  // The name must not go on with a slash: "Follow okon" is counted, "Follow /walks" is not.
  const followButtons = shown(page, 'button', /^Follow [^/]/);
  await see(page, 'Suggested users');
  await eventually(async () => expect(await followButtons.count()).toBe(3));
  await press(page, 'Load more users');
  await eventually(async () => expect(await followButtons.count()).toBeGreaterThan(3));
  const heading = page.getByText('Suggested users');
  await scroll(page, 600);
  expect(await isInViewport(heading)).toBe(false);
  await press(page, tab(page, 'Explore'));
  await eventually(async () => expect(await isInViewport(heading)).toBe(true));

  // The response to an older text arrives last.
  await page.route('**/v2/search-summary?q=walks*', () => {});
  // The handler above neither answers nor continues the request, so it stays open. The wait starts
  // before the typing, or a quick request could be missed.
  const older = page.waitForRequest('**/v2/search-summary?q=walks*');
  await fill(page, 'walks');
  await older;
  await fill(page, 'okon');
  await see(page, '@okon');
  await page.keyboard.press('Enter');
  await see(page, 'Has anybody seen');
  await press(page, page.getByText('View all').first());
  await tab(page, 'Users').and(page.locator('[aria-selected=true]')).waitFor();
  await press(page, tab(page, 'Channels'));
  await see(page, 'No channels match your query.');

  await app.setRules([{ operation: 'GET /v2/search-quibs', status: 400 }]);
  await press(page, tab(page, 'Recent'));
  await button(page, 'Try again').waitFor();
  expect(await page.getByRole('textbox').inputValue()).toBe('okon');
  await app.setRules([]);
  // In an address, a bare "#" would cut off the rest and "&" would begin another parameter, so
  // this finds the quib only if the text is encoded.
  await fill(page, '50% of #tea & 🍵');
  await page.keyboard.press('Enter');
  await see(page, 'is patience.');

  await press(page, 'Clear search');
  // Both submitted texts come back as recent searches once the box is empty. One is removed, the
  // other is run again by its link.
  await press(page, 'Remove 50% of #tea & 🍵');
  await press(page, shown(page, 'link', /^okon/));
  await see(page, 'Has anybody seen');
  await press(page, tab(page, 'Explore'));
  await see(page, 'Suggested users');
});

test('a starter pack is created despite a failed save, followed by somebody else, and deleted', async () => {
  const app = await startApp();
  const page = await app.open('/~/settings/starter-packs', { as: 'gus' });
  await press(page, 'Create');
  await page.getByLabel('Name your starter pack').fill('Night owls');
  await page.getByLabel('Tell us a little more').fill('Awake when it counts');
  await press(page, 'Select an option');
  await press(page, 'Books');
  await seeNo(page, 'Programming');
  await press(page, 'Continue');
  for (const name of ['tove', 'marsh', 'pilar', 'okon', 'inez', 'bram']) {
    await fill(page, name);
    await page
      .getByRole('checkbox')
      .filter({ hasText: `@${name}` })
      .first()
      .click();
  }
  // Six people were ticked and the counter says 7, so the pack had one member before the first
  // tick.
  await see(page, '7 / 100');
  await page.goBack();
  expect(await page.getByLabel('Name your starter pack').inputValue()).toBe('Night owls');
  await press(page, 'Continue');
  await see(page, '7 / 100');

  await loseNextResponse(page, '/v2/starter-pack');
  await press(page, 'Continue');
  await see(page, 'Failed, please try again');
  await press(page, 'Continue');
  await see(page, 'Starter pack by @gus');
  await page.evaluate(() => {
    navigator.share = async ({ url } = {}) => sessionStorage.setItem('shared', url ?? '');
  });
  await press(page, 'Share link');
  // `new URL` throws on the empty text that a missing address turns into, so `eventually` repeats
  // this until something was shared.
  const link = await eventually(
    async () => new URL((await page.evaluate(() => sessionStorage.shared)) ?? ''),
  );

  const { starterPacks } = (await app.call('gus', 'getStarterPacks', { zun: seededZunOf('gus') })).result;
  // `toMatchObject` compares the length of arrays too, so this also proves that the repeated save
  // made no second pack.
  expect(starterPacks).toMatchObject([{ name: 'Night owls', labels: ['Books'] }]);
  await expect(app.call('dot', 'deleteStarterPack', { id: starterPacks[0]!.id })).rejects.toThrow('403');

  // Both start out unfollowed. One is then followed by hand and the other only through "Follow
  // all", so that a failure can be seen to undo just the latter.
  for (const name of ['tove', 'marsh'])
    await app.call('dot', 'deleteFollow', { targetZun: seededZunOf(name) });
  const visitor = await app.open(link.pathname, { as: 'dot' });
  await press(visitor, 'Follow tove');
  await button(visitor, 'Following tove').waitFor();
  await app.setRules([{ operation: 'PUT /v2/follow-all-starter-pack-users', status: 500, times: 1 }]);
  // While the answer is held, marsh already shows as followed. The 500 must then take that back,
  // but leave tove, whose follow doesn't come from this request.
  const release = await holdRequests(visitor, '/v2/follow-all-starter-pack-users');
  await press(visitor, 'Follow all');
  await button(visitor, 'Following marsh').waitFor();
  await release();
  await see(visitor, 'Failed, please try again');
  await button(visitor, 'Follow marsh').waitFor();
  await button(visitor, 'Following tove').waitFor();
  await press(visitor, 'Follow all');
  await see(visitor, 'Followed all! 🎉');

  await page.goto(app.url + link.pathname);
  await see(page, 'Awake when it counts');
  await press(page, 'More');
  await press(page, 'Delete');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await see(page, 'Create a starter pack');
  await seeNo(page, 'Night owls');
});

test('editing a pack keeps the members behind its first page', async () => {
  const app = await startApp();
  // The slice only gives the length, 55. The zuns count up from juniper's own, so they are that
  // number plus 0 to plus 54.
  const zuns = seedPeople.slice(0, 55).map((_, index) => seededZunOf('juniper') + index);
  const content = { name: 'Everybody', description: 'All of us', labels: [], zuns };
  const { id } = (await app.call('juniper', 'createStarterPack', content)).result.starterPack;
  const page = await app.open('/juniper');
  await press(page, tab(page, 'Starter Packs'));
  await press(page, shown(page, 'button', /Everybody/));
  await see(page, 'Follow all');
  await press(page, 'More');
  await press(page, 'Edit');
  await see(page, '55 / 100');
  await press(page, 'Back');
  await page.getByLabel('Name your starter pack').fill('All hands');
  await press(page, 'Continue');
  await press(page, 'Continue');
  await page.getByRole('heading', { name: 'All hands' }).waitFor();
  // The one request must carry all 55 zuns in their order; sending just the loaded ones would drop
  // the others from the pack.
  expect(await app.requests('PATCH /v2/starter-pack')).toMatchObject([{ body: { id, zuns } }]);
});

test('the trending tab lists quibs for the accounts that have it', async () => {
  const app = await startApp();
  const page = await app.open('/', { as: 'reynard' });
  // The feed is told by its key in the posted body. The wait starts before the press, so that a
  // quick answer isn't missed.
  const response = page.waitForResponse(
    answer => !!answer.request().postData()?.includes('"feedKey":"trending"'),
  );
  await press(page, tab(page, 'Trending Quibs'));
  const { items } = (await (await response).json()).result;
  await see(page, items[0].quib.text.slice(0, 20));
});
