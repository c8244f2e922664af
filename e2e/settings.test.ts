import { keyOf, phraseOf } from '../backend/signIn/seededKeys';
import { startApp } from './startApp';
import { eventually, openPhraseField, press, scrollTo, see, seeHome } from './steps';
import { readStoredText, waitUntilStored } from './storage';

test('after logging out, a second account finds no trace of the first', async () => {
  const app = await startApp();
  const quib = await app.post('juniper', 'A note to self');
  await app.call('juniper', 'bookmarkQuib', { quibHash: quib.hash });
  const page = await app.open('/~/bookmarks');
  await see(page, 'A note to self');
  await waitUntilStored(page, 'A note to self');

  await page.goto(app.url);
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await see(page, 'Verified addresses');
  await scrollTo(page, 'Support');
  await press(page, 'Log out');
  await press(page, 'Cancel');
  await press(page, 'Log out');
  await press(page, page.getByRole('alertdialog').getByRole('button', { name: 'Log out' }));
  await see(page, 'Create account');

  const traces = ['a note to self', 'juniper', keyOf('juniper').address.toLowerCase()];
  const secrets = ['private-key', '"mnemonic"', 'custody-address', 'auth-token'];
  await eventually(async () => {
    const stored = (await readStoredText(page)).toLowerCase();
    expect([...traces, ...secrets].filter(trace => stored.includes(trace))).toEqual([]);
    expect(await app.requests('DELETE /v2/auth')).toMatchObject([{ status: 200 }]);
  });

  await (await openPhraseField(page)).fill(phraseOf('pilar'));
  await press(page, 'Continue');
  await seeHome(page);
  await press(page, 'Open menu');
  await see(page, '@pilar');
  await press(page, 'Bookmarks');
  await see(page, "You'll see your bookmarked quibs here.");
});
