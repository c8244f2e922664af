import { seededPhrase } from '../backend/seededPhrase';
import { openApp } from './openApp';
import { openPhraseField, press, readStoredText, see, seeHome, signIn } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
beforeAll(async () => {
  app = await openApp({ reviewTakes: 1_000 });
});
afterAll(() => app.close());
beforeEach(() => app.setRules([]));

const unknownPhrase = 'legal winner thank year wave sausage worth useful legal winner thank yellow';

test('a recovery phrase signs in for good, and stays out of the clear stores', async () => {
  const page = await app.visit();
  const field = await openPhraseField(page);
  await field.fill(seededPhrase.replace('junk', 'jnk'));
  await see(page, 'The following word is not valid:');

  await field.fill(`  ${seededPhrase.toUpperCase().replace(' ', '  ')}\n`);
  await press(page, 'Continue');
  await seeHome(page);
  await page.reload();
  await seeHome(page);

  const bearers = (await app.getRequests()).map(({ headers }) => headers.authorization?.split(' ')[1]);
  const secrets = ['test test', ...new Set(bearers.filter(bearer => bearer !== undefined))];
  expect(secrets.length).toBeGreaterThan(1);
  let stored = '';
  while (!stored.includes('onboardingState')) stored = await readStoredText(page);
  expect(secrets.filter(secret => stored.includes(secret))).toEqual([]);
});

test('a failed sign-in says so, and can be tried again', async () => {
  const page = await app.visit();
  const field = await openPhraseField(page);
  await field.fill(seededPhrase.replace('junk', 'jungle'));
  await press(page, 'Continue');
  await see(page, 'This recovery phrase is not associated with an active Vellomire account.');

  await field.fill(seededPhrase);
  await page.context().setOffline(true);
  await press(page, 'Continue');
  await see(page, 'Error importing wallet');
  await page.context().setOffline(false);
  await press(page, 'Continue');
  await seeHome(page);
});

test('a sign-up that was left half-way goes on at the next start, and when asked to', async () => {
  const page = await app.visit();
  await (await openPhraseField(page)).fill(unknownPhrase);
  await press(page, 'Continue');
  await see(page, 'Enter email address');
  await page.reload();
  await see(page, 'Enter email address');

  await press(page, 'Close');
  await press(page, 'Create account');
  await press(page, 'Continue');
  await see(page, 'Enter email address');
});

test('a sign-in that is broken off leaves the sign-up on the phone as it was', async () => {
  const page = await app.visit();
  await press(page, 'Create account');
  await see(page, 'Enter email address');
  await press(page, 'Close');
  await (await openPhraseField(page)).fill(seededPhrase);
  await app.setRules([{ operation: 'POST /v2/feed-items', delay: -1 }]);
  const isAlmostDone = page.waitForRequest(/feed-items/);
  await press(page, 'Continue');
  await isAlmostDone;
  await page.reload();
  await see(page, 'Enter email address');

  await app.setRules([]);
  await press(page, 'Close');
  await signIn(page);
});

test('an account is recovered by e-mail with a new phrase, whatever fails on the way', async () => {
  const page = await app.visit();
  await press(page, 'Sign in');
  await press(page, 'Recover account via email');
  await page.getByRole('textbox').fill('juniper@mail.example');
  await press(page, 'Continue');
  await see(page, 'To recover your account, click the link in the email sent to:');

  const link = new URL(/https?:\S+/.exec(app.log.at(-1) ?? '')?.[0] ?? '');
  await page.goto(`${app.url}/start-recovery?token=old&email=juniper%40mail.example`);
  await app.setRules([{ operation: 'PUT /v2/onboarding-state', status: 500, times: 1 }]);
  await press(page, 'Continue');
  await press(page, 'Try again');
  await press(page, 'Continue');
  await press(page, 'I backed up my recovery phrase');
  await see(page, 'The recovery link has expired. Please request a new one.');
  expect(await page.getByRole('textbox').inputValue()).toBe('juniper@mail.example');

  await page.goto(app.url + link.pathname + link.search);
  await see(page, 'Create new recovery phrase');
  await press(page, 'Continue');
  await app.setRules([{ operation: 'POST /v2/recoveries', status: 200, body: { result: { recovery: {} } } }]);
  await press(page, 'I backed up my recovery phrase');
  await see(page, 'An unknown error occurred.');
  await app.setRules([
    { operation: 'GET /v2/recoveries', status: 500, times: 2 },
    { operation: 'POST /v2/recoveries', delay: 1000 },
  ]);
  await press(page, 'I backed up my recovery phrase');
  // From the screen before, the phrase that is being handed in could be replaced.
  await page.goBack();
  await see(page, 'We’ll keep trying.');
  await press(page, 'Finish');
  await seeHome(page);
});
