import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { press, see, signIn } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app.close());
beforeEach(() => app.setRules([]));

const openTab = (page: Page, name: string) =>
  page.getByRole('tab', { name: new RegExp(`^${name}\\b`) }).click();

/** Turns the wheel over the feed, as far as the given points. */
const turnWheel = async (page: Page, points: number) => {
  await page.mouse.move(195, 450);
  for (let turned = 0; turned < Math.abs(points); turned += 100) {
    await page.mouse.wheel(0, 100 * Math.sign(points));
    await page.waitForTimeout(16);
  }
};

/** The test's own time limit ends a wait in vain. */
const until = async (page: Page, isTrue: () => Promise<boolean>) => {
  while (!(await isTrue())) await page.waitForTimeout(100);
};

const isInSight = async (page: Page, text: string | RegExp) => {
  const found = page.getByText(text);
  if (!(await found.count())) return false;
  const { y = -1 } = (await found.last().boundingBox()) ?? {};
  return y > 0 && y < 700;
};

/** Down to a text, which is at rest then. */
const scrollTo = async (page: Page, text: RegExp) => {
  while (!(await isInSight(page, text))) await turnWheel(page, 300);
  await page.waitForTimeout(500);
  return page.getByText(text);
};

test('what is new is offered, and comes by a pull as well', async () => {
  const page = await app.visit();
  // From then on the app knows its feed to be up to date.
  const unseen = page.waitForResponse(/\/v2\/unseen/);
  await signIn(page);
  await see(page, 'gm');
  await unseen;

  await turnWheel(page, 2500);
  app.say([{ by: 'pilar', text: 'Second helping, anyone?' }]);
  await press(page, 'New quibs');
  await until(page, () => isInSight(page, 'Second helping, anyone?'));

  app.say([{ by: 'dot', text: 'Is there any soup left?' }]);
  // The feed may still be on its way to the top.
  await until(page, async () => {
    await turnWheel(page, -900);
    await page.waitForTimeout(500);
    return (await page.getByText('Is there any soup left?').count()) > 0;
  });
});

test('a feed stays where it is while one of its threads is read', async () => {
  const page = await app.visit();
  await signIn(page);
  await see(page, 'gm');
  const quib = await scrollTo(page, /One wobble/);
  const place = await quib.boundingBox();
  await quib.click();
  await page
    .getByText(/One wobble/)
    .nth(1)
    .waitFor({ state: 'attached' });
  await page.waitForTimeout(500);
  await page.goBack();
  await until(page, async () => (await quib.first().boundingBox())?.y === place?.y);
});

test('the header makes room while a feed is scrolled, and a second press on the tab leads back home', async () => {
  const page = await app.visit();
  await signIn(page);
  const menu = page.getByRole('button', { name: 'Open menu' }).first();
  const hasHeader = async () => ((await menu.boundingBox())?.y ?? -1) >= 0;

  await openTab(page, 'walks');
  await see(page, 'walks');
  await page.waitForTimeout(500);
  await turnWheel(page, 1500);
  await until(page, async () => !(await hasHeader()));

  const home = page.getByRole('tab', { name: 'Home', exact: true });
  await home.click();
  await until(page, hasHeader);
  await home.click();
  await page.getByRole('tab', { name: 'home', selected: true }).first().waitFor();
});

test('a feed that can’t be loaded says so, and goes on from there', async () => {
  const page = await app.visit();
  await signIn(page);
  await see(page, 'gm');
  await app.setRules([{ operation: 'POST /v2/feed-items', status: 500 }]);
  await openTab(page, 'following');
  await see(page, 'Unstable connection');
  await app.setRules([]);
  await press(page, 'Retry');
  await page.getByText('Unstable connection').waitFor({ state: 'detached' });
});

test('a feed that is renewed while somebody reads waits for them at its top', async () => {
  const page = await app.visit();
  await signIn(page);
  await see(page, 'gm');
  // The copy of the cache is written after a pause.
  await page.waitForTimeout(3000);

  app.say(Array.from({ length: 20 }, (_, index) => ({ by: 'dot', text: `Bean number ${index + 1}` })));
  // The answer waits for the reader; the app gives it five seconds.
  let renew = () => {};
  const isWanted = new Promise<void>(resolve => {
    renew = resolve;
  });
  await page.route(/feed-items/, route => isWanted.then(() => route.continue()), { times: 1 });
  await page.reload();
  await see(page, 'gm');
  const quib = await scrollTo(page, /Six layers of hills/);
  const place = await quib.boundingBox();
  const renewed = page.waitForResponse(/feed-items/);
  renew();
  await renewed;
  await page.waitForTimeout(500);
  expect(await quib.boundingBox()).toEqual(place);

  await turnWheel(page, -2000);
  await see(page, 'Bean number');
});
