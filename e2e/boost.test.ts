import { startApp } from './startApp';
import { press, see, seeNo } from './steps';

test('the boost banner explains a running boost, and the notice closes once it has ended', async () => {
  const app = await startApp();
  const context = { userBoost: { endsAt: Date.now() + 7_200_000 } };
  await app.setRules([{ operation: 'GET /v2/user-app-context', body: { result: { context } } }]);
  const page = await app.open();
  await press(page, page.getByText('Quibs are being boosted!'));
  await see(page, 'Quib Now');
  await page.goBack();
  await seeNo(page, 'Quib Now');

  await app.setRules([]);
  await press(page, page.getByText('Quibs are being boosted!'));
  await seeNo(page, 'Quibs are being boosted!');
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await see(page, 'Verified addresses');
});
