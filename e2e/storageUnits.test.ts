/*
 * Buys storage through the app's own screens and checks that one payment leads to one rental,
 * whatever fails in between. A purchase is started, then finished, and then storage is rented,
 * each by a request that a test can make fail with setRules or count with app.requests. A list of
 * rules stays in force until the next setRules call, so its place among the presses matters.
 */
import { startApp } from './startApp';
import { eventually, press, see, seeNo } from './steps';

test('storage is paid for once, although renting fails and the app restarts', async () => {
  const app = await startApp();
  const operation = 'POST /v2/rent-storage';
  // With this request failing, the purchase is started but not confirmed, which leaves a payment
  // that the app has to remember.
  await app.setRules([{ operation: 'POST /v2/finish-in-app-purchase-with-custody', status: 500 }]);
  const page = await app.open();
  const openOffers = async () => {
    await press(page, 'Open menu');
    await press(page, 'Settings');
    await press(page, 'Storage');
    await see(page, '1 unit');
    await press(page, 'Buy more storage');
    await see(page, '$2.99 per year');
  };

  await openOffers();
  await seeNo(page, '10 units');
  await press(page, page.getByRole('radio', { name: '3 units' }));
  await see(page, '4 units');
  await press(page, 'Purchase');
  await see(page, "Your payment isn't confirmed yet. Please try again later.");
  // Whatever is selected now, the three units are paid for.
  await press(page, page.getByRole('radio', { name: '1 unit' }));
  // The new list replaces the old one, so confirming works again from here and it is the renting
  // that fails.
  await app.setRules([{ operation, status: 429 }]);
  await press(page, 'Purchase');
  await see(page, 'There was a problem purchasing storage');
  await press(page, page.getByRole('radio', { name: '3 units' }));
  // As a proxy refuses it, without the backend's list of errors.
  await app.setRules([{ operation, status: 403, body: 'Forbidden' }]);
  await press(page, 'Purchase');
  // The price on the screen doesn't tell whether a request went out, so they are counted: one was
  // answered with 429, one with 403.
  await eventually(async () => expect(await app.requests(operation)).toHaveLength(2));
  await see(page, '$7.99 per year');
  await app.setRules([{ operation, status: 400 }]);
  await press(page, 'Purchase');
  await eventually(async () => expect(await app.requests(operation)).toHaveLength(3));
  await see(page, '$7.99 per year');

  await app.setRules([]);
  await page.goto(app.url);
  await openOffers();
  await press(page, 'Purchase');
  await see(page, 'Purchased');
  // Purchase has been pressed five times by now, before and after the restart, but a payment was
  // started once.
  expect(await app.requests('POST /v2/start-in-app-purchase-with-custody')).toHaveLength(1);
  await press(page, 'Return to feed');
  await seeNo(page, 'Purchased');

  await press(page, 'Open menu');
  await press(page, 'Settings');
  await press(page, 'Storage');
  // The unit held at first and the three that were paid for make 4, although $2.99, the price of
  // the smallest offer, was on the screen at the last press.
  await see(page, '4 units');
});

test('storage that was paid for while another screen is open is rented on the way back', async () => {
  const app = await startApp();
  const page = await app.open();
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await press(page, 'Storage');
  await press(page, 'Buy more storage');
  await see(page, '$2.99 per year');
  // The fake store keeps the purchase back until release(), which leaves time to change screens
  // while it is unconfirmed.
  await page.evaluate('fakeStore.holdNext()');
  await press(page, 'Purchase');
  await see(page, 'Confirming payment...');
  await press(page, page.getByRole('tab', { name: /^Wallet/ }));
  await seeNo(page, 'Confirming payment...');
  await page.evaluate('fakeStore.release()');
  // This has to arrive while Wallet is still open. Otherwise the return to Home could be what set
  // it off.
  await eventually(async () =>
    expect(await app.requests('POST /v2/finish-in-app-purchase-with-custody')).toHaveLength(1),
  );
  await press(page, page.getByRole('tab', { name: /^Home/ }));
  await see(page, 'Purchased');
});

test('whoever leaves a rental under way returns to its progress, and isn’t asked to pay again', async () => {
  const app = await startApp();
  const onchainAction = { id: 'rental', state: 'pending' };
  await app.setRules([{ operation: 'GET /v2/onchain-action', body: { result: { onchainAction } } }]);
  const page = await app.open();
  const purchase = async () => {
    for (const name of ['Open menu', 'Settings', 'Storage', 'Buy more storage', 'Purchase'])
      await press(page, name);
  };
  await purchase();
  await see(page, 'Broadcasting');
  await page.goBack();
  await seeNo(page, 'Broadcasting');
  await press(page, 'Purchase');
  await see(page, 'Broadcasting');
  // The phone ends the app.
  await page.goto(app.url);
  await purchase();
  await see(page, 'Broadcasting');
  const payments = () => app.requests('POST /v2/start-in-app-purchase-with-custody');
  expect(await payments()).toHaveLength(1);

  await page.goBack();
  await seeNo(page, 'Broadcasting');
  // Another offer is a new purchase and no return to the pending one, so the payments go from 1 to
  // 2.
  await press(page, page.getByRole('radio', { name: /^3 units/ }));
  await press(page, 'Purchase');
  await see(page, 'Broadcasting');
  expect(await payments()).toHaveLength(2);
  await app.setRules([]);
  await see(page, 'Purchased');
});
