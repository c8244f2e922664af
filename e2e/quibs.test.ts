import { startApp } from './startApp';
import { eventually, holdRequests, press, see, seeNo } from './steps';

test('a quib is requibbed, bookmarked and deleted; a failed delete restores it', async () => {
  const app = await startApp();
  await app.post('dot', 'Peas are up.');
  await app.post('juniper', 'Boots are drying, tea is on.');
  const page = await app.open();
  await see(page, 'Boots are drying');
  const pressOnTopQuib = (name: string) =>
    press(page, page.getByRole('button', { name, exact: true }).first());

  await pressOnTopQuib('Requib');
  await press(page, page.getByRole('dialog').getByRole('button', { name: 'Requib' }));
  await page.getByRole('button', { name: 'Undo requib' }).locator('..').getByText('1').waitFor();

  await pressOnTopQuib('More');
  await press(page, 'Bookmark');
  await see(page, 'Added to bookmarks');

  const deleteIt = async () => {
    await pressOnTopQuib('More');
    await press(page, 'Delete');
    await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
    await seeNo(page, 'Boots are drying');
  };
  await app.setRules([{ operation: 'DELETE /v2/quibs', status: 500, times: 1 }]);
  const release = await holdRequests(page, '/v2/quibs');
  await deleteIt();
  release();
  await see(page, 'Failed to delete quib.');
  await see(page, 'Boots are drying');
  await deleteIt();
  await eventually(async () =>
    expect(await app.requests('DELETE /v2/quibs')).toMatchObject([{ status: 500 }, { status: 200 }]),
  );
  // A closing sheet pops its history entry, which would cancel the reload.
  await page.waitForFunction(() => !history.state?.isCover);
  await page.reload();
  await see(page, 'Peas are up.');
  await seeNo(page, 'Boots are drying');
});
