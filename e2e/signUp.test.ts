import type { Page } from 'playwright-core';
import { phraseOf } from '../backend/signIn/seededKeys';
import { startApp } from './startApp';
import {
  eventually,
  fill,
  holdRequests,
  loseNextResponse,
  openPhraseField,
  press,
  see,
  seeHome,
  waitForDebounce,
  waitForFrames,
} from './steps';

const settings = { confirmEmails: true, registrationTakes: 500 };

const enterEmail = async (page: Page, email: string) => {
  await press(page, 'Create account');
  await see(page, 'Enter email address');
  await fill(page, email);
  await press(page, 'Continue');
};

const pickPicture = async (page: Page) => {
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Add');
  await (await chooser).setFiles('backend/media/person-wyn.jpg');
  await page.getByRole('button', { name: 'Update' }).waitFor();
};

type Step = {
  button: string;
  /** The error shown when the button is pressed offline. */
  failure: string;
  /** Null for a step that retries by itself. */
  retry?: string | null;
  next: string;
  prepare?: (page: Page) => Promise<unknown>;
};

const steps: Step[] = [
  {
    button: 'Create account',
    failure: 'Unstable connection',
    retry: null,
    next: 'Enter email address',
  },
  {
    prepare: page => fill(page, 'wren@mail.example'),
    button: 'Continue',
    failure: 'Failed, please try again later.',
    next: 'Verify phone',
  },
  {
    button: 'Skip phone verification →',
    failure: 'check your connection and try again',
    next: "Press 'Continue' to register your account",
  },
  {
    button: 'Continue',
    failure: 'There was a problem creating your account',
    retry: 'Try again',
    next: 'Pick a username',
  },
  {
    prepare: async page => {
      await fill(page, 'Juniper');
      await see(page, 'This username is not available');
      await fill(page, 'wren-lee');
      await see(page, 'This username is available');
    },
    button: 'Continue',
    failure: 'An unknown error occurred, please try again.',
    next: 'Get notified',
  },
  {
    button: 'Not now',
    failure: 'There was a problem storing your preference',
    next: 'Pick topics that interest you',
  },
  {
    prepare: page => page.getByRole('checkbox', { name: 'Birds' }).click(),
    button: 'Continue',
    failure: 'There was a problem storing your preferences',
    next: 'Create your profile',
  },
  {
    prepare: page => page.getByRole('textbox').first().fill('Wren Lee'),
    button: 'Continue',
    failure: 'There was a problem setting up your profile',
    next: 'Upload a profile picture',
  },
  {
    prepare: pickPicture,
    button: 'Continue',
    failure: 'There was a problem setting up your profile',
    next: 'following',
  },
];

test('a new account reaches its feed despite going offline and restarting at each step', async () => {
  const app = await startApp(settings);
  const page = await app.open('/', { as: null });
  await page.getByRole('button', { name: 'Create account' }).waitFor();
  for (const { prepare, button, failure, retry = button, next } of steps) {
    await prepare?.(page);
    await page.context().setOffline(true);
    await press(page, button);
    await see(page, failure);
    await page.context().setOffline(false);
    if (retry) await press(page, retry);
    await see(page, next);
    await page.reload();
    await see(page, next);
  }
  await seeHome(page);
  await see(page, 'birds');
}, 300_000);

test('a phone number is verified with the code that was sent to it, although a response is lost', async () => {
  const app = await startApp(settings);
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'phone@mail.example');
  await see(page, 'Verify phone');
  await fill(page, '(201) 555-0123');
  await press(page, 'Continue');
  await see(page, 'Enter code sent to (201) 555-0123');
  const code = app.log.at(-1)?.slice(-6) ?? '';
  await page.keyboard.type(code === '000000' ? '111111' : '000000');
  await see(page, 'Verification failed');
  await loseNextResponse(page, '/v2/complete-phone-verification');
  await page.keyboard.type(code);
  await see(page, 'Unable to verify code');
  await page.keyboard.type(code);
  await see(page, "Press 'Continue' to register your account");
});

test('starting over creates a new account, and the first keeps its e-mail address', async () => {
  const app = await startApp(settings);
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'first@mail.example');
  await see(page, 'Verify your email');
  await press(page, 'Close');
  await press(page, 'Close');
  await press(page, 'Create account');
  await see(page, 'Resume account creation?');
  // Back dismisses the question without navigating.
  await page.goBack();
  await press(page, 'Go on without copying');
  await press(page, 'Create account');
  await press(page, 'Start over');
  // The caller awaits the answer, so Escape must not dismiss this question.
  for (let times = 0; times < 5; times++) await page.keyboard.press('Escape', { delay: 50 });
  await press(page, 'Go on without copying');
  await see(page, 'Enter email address');
  expect(await page.getByRole('textbox').inputValue()).toBe('');
  await fill(page, 'first@mail.example');
  await press(page, 'Continue');
  await see(page, 'Failed, please try again later. (Not available)');
});

test('a failed change of e-mail address stays on the form', async () => {
  const app = await startApp(settings);
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'wrong@mail.example');
  await see(page, 'Verify your email');
  await press(page, 'Close');
  await app.setRules([{ operation: 'PUT /v2/onboarding', status: 500 }]);
  await fill(page, 'right@mail.example');
  await press(page, 'Continue');
  await see(page, 'Failed, please try again later.');
  await app.setRules([]);
  await press(page, 'Continue');
  await see(page, 'right@mail.example');
});

test('a failed refresh of the onboarding state can be retried without repeating the step', async () => {
  const app = await startApp(settings);
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'robin@mail.example');
  await press(page, 'Skip phone verification →');
  await press(page, 'Continue');
  await see(page, 'Pick a username');
  await fill(page, 'robin');
  await see(page, 'This username is available');
  await app.setRules([{ operation: 'GET /v2/onboarding-state', status: 500 }]);
  await press(page, 'Continue');
  await see(page, 'We were unable to retrieve the onboarding state.');
  await app.setRules([]);
  await press(page, 'Try again');
  await see(page, 'Get notified');
});

test('a step that finishes after it was closed does not navigate', async () => {
  const app = await startApp(settings);
  const page = await app.open('/', { as: null });
  const release = await holdRequests(page, '/v2/onboarding');
  await enterEmail(page, 'gone@mail.example');
  await page.goBack();
  await page.getByRole('button', { name: 'Create account' }).waitFor();
  const refreshed = page.waitForResponse('**/v2/onboarding-state');
  release();
  await (await refreshed).finished();
  // A navigation would be queued behind the debounce.
  await waitForDebounce(page);
  await waitForFrames(page, 10);
  expect(await page.getByText('Verify your email').count()).toBe(0);
});

test('a sign-in offers the phrase of an account whose registration got no response', async () => {
  const app = await startApp({ ...settings, registrationTakes: 3_600_000 });
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'unheard@mail.example');
  await press(page, 'Skip phone verification →');
  await loseNextResponse(page, '/v2/register-zun');
  await press(page, 'Continue');
  await see(page, 'There was a problem creating your account');
  // A refusal of the next attempt says nothing about the first.
  await app.setRules([{ operation: 'PUT /v2/registration-hashes', status: 400 }]);
  await press(page, 'Try again');
  await press(page, 'Close');
  await see(page, 'Verify phone');
  await press(page, 'Close');
  await press(page, 'Leave');
  await (await openPhraseField(page)).fill(phraseOf('dot'));
  await press(page, 'Continue');
  await see(page, 'Save your previous account recovery phrase');
});

test('an invite code replaces the payment', async () => {
  const app = await startApp({ ...settings, inviteCode: 'LARK' });
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'invited@mail.example');
  await press(page, page.getByText('Skip and pay for onchain fees →'));
  await press(page, 'I have an invite code');
  await fill(page, 'WREN');
  await press(page, 'Continue');
  await see(page, 'Invalid invite code');
  await fill(page, 'LARK');
  await press(page, 'Try again');
  await see(page, 'Pick a username');
});

test('back leads to no step of a cancelled sign-up', async () => {
  const app = await startApp(settings);
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'leaving@mail.example');
  await press(page, 'Skip phone verification →');
  await press(page, 'Continue');
  await see(page, 'Pick a username');
  await fill(page, 'leaving');
  for (const presses of ['history.go(-2)', 'history.back(); history.back()']) {
    await page.evaluate(presses);
    await press(page, 'Stay');
    expect(await page.getByRole('textbox').last().inputValue()).toBe('leaving');
  }
  await press(page, 'Close');
  await press(page, 'Leave');
  await page.getByRole('button', { name: 'Create account' }).waitFor();
  // The first of the app's history entries.
  await eventually(async () => expect(await page.evaluate('navigation.currentEntry.index')).toBe(0));
});

test('a paid sign-up survives a cancelled payment and a restart, and is charged once', async () => {
  const app = await startApp({ ...settings, inviteCode: 'LARK' });
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'paying@mail.example');
  await press(page, page.getByText('Skip and pay for onchain fees →'));
  await see(page, '$5');
  await page.evaluate('fakeStore.failNext()');
  await press(page, 'Continue');
  await see(page, 'Failed to purchase. Please try again.');

  const finish = 'POST /v2/finish-in-app-purchase-with-custody';
  await app.setRules([{ operation: finish, status: 500 }]);
  await press(page, 'Continue');
  await eventually(async () => expect((await app.requests(finish))[0]?.status).toBe(500));
  await page.reload();
  await see(page, '$5');
  await app.setRules([]);
  await press(page, 'Continue');
  await see(page, 'Pick a username');
  // The cancelled purchase and the paid one; the last press only recovered it.
  expect(await app.requests('POST /v2/start-in-app-purchase-with-custody')).toHaveLength(2);
});

test('a payment that ends after the step was closed is not charged again', async () => {
  const app = await startApp({ ...settings, inviteCode: 'LARK' });
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'leaving@mail.example');
  await press(page, page.getByText('Skip and pay for onchain fees →'));
  await see(page, '$5');
  await page.evaluate('fakeStore.holdNext()');
  await press(page, 'Continue');
  const start = 'POST /v2/start-in-app-purchase-with-custody';
  await eventually(async () => expect(await app.requests(start)).toHaveLength(1));
  await page.goBack();
  await see(page, 'Verify phone');
  await page.evaluate('fakeStore.release()');
  // The store then forgets the payment.
  await eventually(async () =>
    expect(await page.evaluate(() => JSON.stringify(localStorage))).toMatch(/fake-store-unfinished":"\[\]"/),
  );

  await page.reload();
  await see(page, "Press 'Continue' to register your account");
  await press(page, 'Continue');
  await see(page, 'Pick a username');
  expect(await app.requests(start)).toHaveLength(1);
});

test('a sign-up can be paid again after its payment was refunded, but not while it may be under way', async () => {
  const app = await startApp({ ...settings, inviteCode: 'LARK' });
  const page = await app.open('/', { as: null });
  const unpaid = { errors: [{ message: 'This has not been paid for', reason: 'payment_required' }] };
  const responses = [
    { status: 400, body: { errors: [] } },
    { status: 400, body: unpaid },
    { status: 500 },
    { status: 400, body: unpaid },
  ];
  const operation = 'PUT /v2/register-zun';
  await app.setRules(responses.map(response => ({ operation, times: 1, ...response })));
  await enterEmail(page, 'refunded@mail.example');
  await press(page, page.getByText('Skip and pay for onchain fees →'));
  await see(page, '$5');
  await press(page, 'Continue');
  await see(page, "Press 'Continue' to register your account");
  await press(page, 'Try again');
  await see(page, '$5');
  await press(page, 'Try again');
  await see(page, "Press 'Continue' to register your account");
  await press(page, 'Try again');
  await eventually(async () => expect((await app.requests(operation))[3]?.status).toBe(400));
  await press(page, 'Try again');
  await see(page, 'Pick a username');
  expect(await app.requests('POST /v2/start-in-app-purchase-with-custody')).toHaveLength(2);
});

test('a paid sign-up shows its price although the launch failed to load the catalogue', async () => {
  const app = await startApp({ ...settings, inviteCode: 'LARK' });
  const catalogue = 'GET /v2/product-catalog';
  // The first try and its retries.
  await app.setRules([{ operation: catalogue, status: 500, times: 4 }]);
  const page = await app.open('/', { as: null });
  await enterEmail(page, 'patient@mail.example');
  await eventually(async () => expect(await app.requests(catalogue)).toHaveLength(4));
  await press(page, page.getByText('Skip and pay for onchain fees →'));
  await see(page, '$5');
});
