import type { Page } from 'playwright-core';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import { button, eventually, holdRequests, press, restingBox, scrollTo, see, seeNo, swipe } from './steps';
import { readStoredText } from './storage';

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).last();

const seeSelected = (page: Page, name: string) =>
  page.getByRole('tab', { name, exact: true, selected: true }).waitFor();

const zunOf = async (app: App, username: string) =>
  (await app.call('dot', 'getUserByUsername', { username })).result.user.zun;

const chooseAction = async (page: Page, action: string) => {
  await press(page, 'More profile actions');
  await press(page, action);
};

test('a profile opens from an author before its lookup answers, and from a mention during an outage', async () => {
  const app = await startApp();
  await app.post('pilar', 'Soup with @tove, says @pilar.');
  const page = await app.open();
  const release = await holdRequests(page, '/v2/user-by-zun');

  await press(page, page.getByRole('link', { name: 'pilar', exact: true }).first());
  await see(page, 'Ask me about beans.');
  release();
  await chooseAction(page, 'About');
  await see(page, 'Connected Ethereum wallets');
  await press(page, 'Close');
  await seeNo(page, 'Connected Ethereum wallets');

  await press(page, page.getByRole('link', { name: '@tove' }).last());
  await see(page, 'Restoring a 1961 wooden ketch.');
  expect(await accessibilityViolations(page)).toEqual([]);
  expect(await readStoredText(page)).toContain(`${await zunOf(app, 'pilar')},${await zunOf(app, 'tove')}`);
  await page.goBack();
  await seeNo(page, 'Restoring a 1961 wooden ketch.');
  await page.goBack();
  await seeNo(page, 'Ask me about beans.');

  await app.setRules([{ operation: 'GET /v2/user-by-username', status: 503 }]);
  await press(page, page.getByRole('link', { name: '@pilar', exact: true }).first());
  await see(page, 'Ask me about beans.');
});

test('tabs swipe, page under a pinned bar, and fail on their own', async () => {
  const app = await startApp();
  await app.say(Array.from({ length: 32 }, (_, at) => ({ by: 'davi', text: `Dog number ${32 - at}.` })));
  const liked = await app.post('otto', 'A very good boy.');
  await app.call('davi', 'createQuibLike', { quibHash: liked.hash });
  await app.setRules([
    { operation: 'GET /v2/user-liked-quibs', status: 500 },
    { operation: 'GET /v2/followers-you-know', status: 500 },
  ]);
  const page = await app.open('/davi');
  await see(page, 'Dog number 1.');
  await seeSelected(page, 'Quibs');

  await scrollTo(page, 'Dog number 32.');
  const pinned = await restingBox(tab(page, 'Likes'));
  expect(pinned.y).toBeLessThan(70);

  await swipe(page, { x: 340, y: 500 }, { x: 40, y: 500 });
  await seeSelected(page, 'Quibs + Replies');
  expect((await restingBox(tab(page, 'Likes'))).y).toBeCloseTo(pinned.y, 0);

  await press(page, tab(page, 'Likes'));
  await button(page, 'Try again').waitFor();
  await app.setRules([]);
  await press(page, 'Try again');
  await eventually(async () => {
    const box = await page.getByText(liked.text).last().boundingBox();
    expect(box?.y).toBeGreaterThan(pinned.y + pinned.height);
  });
  await see(page, 'Here for the dogs.');
});

test('follow, ring the bell, mute, unmute and report', async () => {
  const app = await startApp();
  const quib = await app.post('corvin', 'Stayed for the credits.');
  const page = await app.open('/corvin');
  await see(page, quib.text);

  await press(
    page,
    page.getByRole('button', { name: 'Follow corvin', exact: true }).filter({ hasText: 'Follow' }),
  );
  await app.setRules([
    { operation: 'POST /v2/link-notifications', body: { result: { success: false } }, times: 1 },
  ]);
  await press(page, 'Enable notifications');
  await see(page, 'Failed, please try again');
  await seeNo(page, 'Failed, please try again');
  await press(page, 'Enable notifications');
  await see(page, 'Enabled notifications');
  await button(page, 'Disable notifications').waitFor();

  await chooseAction(page, 'Mute user');
  await press(page, 'Mute');
  await see(page, 'To view their quibs, use the action menu above.');
  await seeNo(page, quib.text);
  await press(page, 'More profile actions');
  await restingBox(button(page, 'Unmute user'));
  await button(page, 'Unmute user').dblclick();
  await see(page, '@corvin is unmuted');
  await seeNo(page, 'Mute @corvin?');
  await press(page, 'OK');
  await see(page, quib.text);

  await chooseAction(page, 'Report user');
  await press(page, page.getByText('Spammy'));
  await see(page, 'User reported');
  await seeNo(page, 'Block user');
  expect(await app.requests('POST /v2/report-user')).toHaveLength(1);
});

test('unusual profiles, one that does not exist, and one that fails to load', async () => {
  const app = await startApp();
  const nameless = (await zunOf(app, 'pell')) + 1;
  const page = await app.open('/grouse');
  await see(page, '@grouse is blocked');
  for (const [path, text] of [
    ['/freecoins', '@freecoins is nerfed'],
    ['/pell', 'where I am not blinking'],
    [`/~/profiles/${nameless}`, "This user hasn't created any quibs yet."],
    ['/nobody-here', 'This page does not exist.'],
  ] as const) {
    await page.goto(app.url + path);
    await see(page, text);
    expect(await page.locator('body').innerText()).not.toMatch(/undefined|NaN/);
  }

  await app.setRules([{ operation: 'GET /v2/user-by-username', status: 500 }]);
  await page.goto(`${app.url}/pilar`);
  await button(page, 'Try again').waitFor();
  await app.setRules([]);
  await press(page, 'Try again');
  await see(page, 'Ask me about beans.');
});

test('an admin rates a user', async () => {
  const app = await startApp();
  const page = await app.open('/gus', { as: 'brimlark' });
  await press(page, 'Quality: Unknown');
  await press(page, page.getByRole('radio', { name: 'Low quality' }));
  await page.getByRole('textbox', { name: 'Low quality badness' }).fill('40');
  await press(page, 'Update');
  await button(page, 'Quality: Low (40)').waitFor();
});
