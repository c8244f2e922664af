import type { Page } from 'playwright-core';
import { startApp } from './startApp';
import { button, eventually, fill, press, restingBox, see, seeNo } from './steps';

const choose = async (page: Page, row: string) => {
  await press(page, page.getByRole('button', { name: 'More', exact: true }).first());
  await press(page, row);
};

const installedNames = (page: Page) =>
  page
    .getByRole('button', { name: /^Remove ./ })
    .evaluateAll(buttons =>
      buttons
        .sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top)
        .map(element => element.getAttribute('aria-label')?.replace('Remove ', '')),
    );

const dragOnto = async (page: Page, name: string, target: string) => {
  const row = page.getByText(name, { exact: true }).filter({ visible: true });
  const [from, to] = [await restingBox(row), await restingBox(page.getByText(target, { exact: true }))];
  await page.mouse.move(from.x + 20, from.y + 10);
  await page.mouse.down();
  // A row grows once it has been picked up.
  await eventually(async () => expect((await row.boundingBox())?.width).toBeGreaterThan(from.width + 2));
  await page.mouse.move(to.x + 20, to.y, { steps: 10 });
  await eventually(async () => expect((await installedNames(page))[0]).toBe(name));
  await page.mouse.up();
};

test('an action is installed, reordered, run and removed; a failed removal is taken back', async () => {
  const app = await startApp();
  await app.post('pilar', 'Leek and potato tonight.');
  const page = await app.open();
  const openActions = () => press(page, page.getByRole('button', { name: 'Actions', exact: true }).first());

  await openActions();
  await press(page, 'Manage actions');
  await press(page, 'Discover actions');
  await fill(page, 'words');
  await seeNo(page, 'Save the recipe');
  await press(page, page.getByText('Count the words'));
  await press(page, 'Add action');
  await see(page, 'Count the words added to action bar');
  await button(page, 'Add action').waitFor({ state: 'detached' });
  await press(page, 'Back');

  await see(page, 'Installed');
  await dragOnto(page, 'Count the words', 'Remind me tomorrow');
  await eventually(async () =>
    expect(await app.requests('PATCH /v2/user-quib-actions')).toMatchObject([{ body: { position: 1 } }]),
  );

  await app.setRules([{ operation: 'DELETE /v2/user-quib-actions', status: 400 }]);
  await press(page, 'Remove Read it aloud');
  await press(page, 'Remove');
  await see(page, 'Failed to delete quib action');
  await app.setRules([]);
  await press(page, 'Remove Read it aloud');
  await press(page, 'Remove');
  await eventually(async () =>
    expect(await installedNames(page)).toEqual(['Count the words', 'Remind me tomorrow']),
  );

  await press(page, 'Back');
  await openActions();
  await press(page, page.getByRole('dialog').getByText('Count the words'));
  await see(page, 'Words: 4');
});

test('with every slot taken, an action from a link replaces the chosen one', async () => {
  const app = await startApp();
  for (const address of ['tally.example/words', 'larder.example/save', 'attic.example/keep'])
    await app.call('juniper', 'addQuibAction', { actionUrl: `https://${address}` });
  const page = await app.open(
    '/~/add-quib-action?name=Wave&icon=smiley&actionType=post&postUrl=https://wave.example',
  );

  await press(page, 'Archive a copy');
  await press(page, 'Read it aloud');
  await seeNo(page, 'Select action');
  await press(page, 'Add action');
  await see(page, 'Wave added to action bar');
  const { result } = await app.call('juniper', 'getUserAppContext', undefined);
  expect(result.context.quibActions?.map(({ name }) => name).indexOf('Wave')).toBe(1);
});

test('the menu explains, reports and mutes, and tells when feedback fails', async () => {
  const app = await startApp();
  const quib = await app.post('pilar', 'Leek and potato tonight.');
  await app.setRules([{ operation: 'POST /v1/quib-feedback', status: 400 }]);
  const page = await app.open();

  await choose(page, 'Why is this quib here?');
  await see(page, 'You are following the quib author');
  await press(page, 'Return to feed');
  await seeNo(page, 'Return to feed');

  await choose(page, 'Show fewer like this');
  await see(page, 'Failed, please try again');
  await seeNo(page, 'Report quib');

  await choose(page, 'Report quib');
  await press(page, page.getByText('Spammy'));
  await see(page, 'Quib reported');
  await page.keyboard.press('Escape');
  await seeNo(page, 'Quib reported');

  await press(page, page.getByText(quib.text));
  await see(page, 'Reply to @pilar');
  await press(page, 'More');
  await press(page, 'Mute user');
  await press(page, 'Mute');
  await seeNo(page, 'Mute @pilar?');
  await press(page, 'More');
  await see(page, 'Unmute user');
  await page.keyboard.press('Escape');
  await press(page, 'Back');
  await seeNo(page, quib.text);
});
