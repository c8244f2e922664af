import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { press, see, seeHome } from './steps';

const settings = { confirmEmails: true, registrationTakes: 500 };

let app: Awaited<ReturnType<typeof openApp>>;
beforeAll(async () => {
  app = await openApp(settings);
});
afterAll(() => app.close());
beforeEach(() => app.setRules([]));

const fill = (page: Page, text: string) => page.getByRole('textbox').last().fill(text);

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
  /** What is seen when the network is lost at the press. */
  failure: string;
  retry?: string;
  next: string;
  prepare?: (page: Page) => Promise<unknown>;
};

const steps: Step[] = [
  {
    button: 'Create account',
    failure: 'Unstable connection',
    retry: 'Try again',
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

test('a new account reaches its feed, though the network is lost and the app restarts at each step', async () => {
  const page = await app.visit();
  await page.getByRole('button', { name: 'Create account' }).waitFor();
  for (const { prepare, button, failure, retry = button, next } of steps) {
    await prepare?.(page);
    await page.context().setOffline(true);
    await press(page, button);
    await see(page, failure);
    await page.context().setOffline(false);
    await press(page, retry);
    await see(page, next);
    await page.reload();
    await see(page, next);
  }
  await seeHome(page);
  await see(page, 'birds');
}, 180_000);

test('a phone number is verified with the code that was sent to it', async () => {
  const page = await app.visit();
  await enterEmail(page, 'phone@mail.example');
  await see(page, 'Verify phone');
  await fill(page, '(201) 555-0123');
  await press(page, 'Continue');
  await see(page, 'Enter code sent to (201) 555-0123');
  const code = app.log.at(-1)?.slice(-6) ?? '';
  await page.keyboard.type(code === '000000' ? '111111' : '000000');
  await see(page, 'Verification failed');
  await page.keyboard.type(code);
  await see(page, "Press 'Continue' to register your account");
});

test('starting over makes another account, and leaves the first its address', async () => {
  const page = await app.visit();
  await enterEmail(page, 'first@mail.example');
  await see(page, 'Verify your email');
  await press(page, 'Close');
  await press(page, 'Close');
  await press(page, 'Create account');
  await see(page, 'Resume account creation?');
  // That is a "no", and leads nowhere else.
  await page.goBack();
  await press(page, 'Go on without copying');
  await press(page, 'Create account');
  await press(page, 'Start over');
  // Whoever asks waits for an answer: the question can't be put aside.
  for (let times = 0; times < 5; times++) await page.keyboard.press('Escape', { delay: 50 });
  await press(page, 'Go on without copying');
  await see(page, 'Enter email address');
  expect(await page.getByRole('textbox').inputValue()).toBe('');
  await fill(page, 'first@mail.example');
  await press(page, 'Continue');
  await see(page, 'Failed, please try again later. (Not available)');
});

test('nobody waits for an e-mail to an address that was not taken over', async () => {
  const page = await app.visit();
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

test('a failure to learn how far the account has come costs no step', async () => {
  const page = await app.visit();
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

test('a step that ends after the person has left it leads them nowhere', async () => {
  const page = await app.visit();
  await app.setRules([{ operation: 'PUT /v2/onboarding', delay: 1500 }]);
  await enterEmail(page, 'gone@mail.example');
  await press(page, 'Close');
  await page.getByRole('button', { name: 'Create account' }).waitFor();
  await page.waitForResponse(response => response.url().endsWith('/v2/onboarding-state'));
  await page.waitForTimeout(600);
  expect(await page.getByText('Verify your email').count()).toBe(0);
});

test('an invite code takes the place of a payment', async () => {
  const paid = await openApp({ ...settings, inviteCode: 'LARK' });
  const page = await paid.visit();
  await enterEmail(page, 'invited@mail.example');
  await page.getByText('Skip and pay for onchain fees →').click();
  await press(page, 'I have an invite code');
  await fill(page, 'WREN');
  await press(page, 'Continue');
  await see(page, 'Invalid invite code');
  await fill(page, 'LARK');
  await press(page, 'Try again');
  await see(page, 'Pick a username');
  await paid.close();
});
