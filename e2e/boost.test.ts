/*
 * Presses through the boost banner and the notifications as a user would, and checks what they
 * explain and where they lead. Each test starts an app of its own. The first one changes the
 * backend's answer between two presses on the same banner, so the order of rules and presses
 * matters.
 */
import { startApp } from './startApp';
import { press, scrollTo, see, seeNo } from './steps';

test('the boost banner explains a running boost, and says when it has ended', async () => {
  const app = await startApp();
  // Two hours ahead, in milliseconds.
  const context = { userBoost: { endsAt: Date.now() + 7_200_000 } };
  await app.setRules([{ operation: 'GET /v2/user-app-context', body: { result: { context } } }]);
  const page = await app.open();
  await press(page, page.getByText('Quibs are being boosted!'));
  await see(page, 'Quib Now');
  await page.goBack();
  await seeNo(page, 'Quib Now');

  // The open page still shows the banner; pressing it must bring out that the boost is over.
  await app.setRules([]);
  await press(page, page.getByText('Quibs are being boosted!'));
  await see(page, 'This boost has ended.');
  await seeNo(page, 'Quibs are being boosted!');
  await page.goBack();
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await see(page, 'Verified addresses');
});

test('notifications explain a reward, and lead from a boost to the composer', async () => {
  const app = await startApp();
  const openNotifications = async (as: string) => {
    const page = await app.open('/', { as });
    await press(page, page.getByRole('tab', { name: /^Notifications/ }));
    await see(page, 'Mentions');
    return page;
  };
  const page = await openNotifications('juniper');
  await press(page, await scrollTo(page, 'You earned 25 USDC!'));
  await see(page, /^Brimlark sent you 25 USDC for your quibs on \w{3}\s\d+\.$/);
  // Set on the context, so that it also covers a page opened by the press, and before the press,
  // so that the request doesn't reach the real address.
  await page.context().route(/\/tx\//, route => route.fulfill({ body: '' }));
  const opening = page.context().waitForEvent('request', request => request.url().includes('/tx/0x'));
  await press(page, 'View transaction');
  await opening;
  await seeNo(page, 'Top Quibber Reward');

  const boosted = await openNotifications('pilar');
  await press(boosted, boosted.getByText('Your quibs are boosted'));
  await press(boosted, 'Quib Now');
  await boosted.getByRole('textbox', { name: /happening/ }).waitFor();
});
