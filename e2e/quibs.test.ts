import { openApp } from './openApp';
import { press, see, signIn } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app.close());

test('a quib is passed on, kept and deleted, and is as it was where the backend refuses', async () => {
  app.say([{ by: 'juniper', text: 'Boots are drying, tea is on.' }]);
  const page = await app.visit();
  await signIn(page);
  await see(page, 'Boots are drying');
  const pressOnTopQuib = (name: string) => page.getByRole('button', { name, exact: true }).first().click();

  await pressOnTopQuib('Requib');
  await press(page, 'Requib');
  await page.getByRole('button', { name: 'Undo requib' }).getByText('1').waitFor();

  await pressOnTopQuib('More');
  await press(page, 'Bookmark');
  await see(page, 'Added to bookmarks');

  const deleteIt = async () => {
    await pressOnTopQuib('More');
    await press(page, 'Delete');
    await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
    await page.getByText('Boots are drying').waitFor({ state: 'detached' });
  };
  await app.setRules([{ operation: 'DELETE /v2/quibs', delay: 1000, status: 500, times: 1 }]);
  await deleteIt();
  await see(page, 'Failed to delete quib.');
  await see(page, 'Boots are drying');
  await deleteIt();
  // The sheet takes its entry out of the history as it closes, which would call off a reload.
  await page.waitForFunction(() => !history.state?.isCover);
  await page.reload();
  await see(page, 'gm');
  expect(await page.getByText('Boots are drying').count()).toBe(0);
});
