/*
 * Backs up the recovery phrase in a passkey and signs in with it after a log-out, using a virtual
 * authenticator in Chromium. The phrase is written into the passkey's large blob, which the test
 * reads back from the authenticator itself and not from the screen. Along the way the write is
 * cancelled once and the sign-in fails once, and both must work on the next try.
 */
import type { Page } from 'playwright-core';
import { seededPhrase } from '../backend/seededPhrase';
import { accessibilityViolations } from './accessibility';
import { newPage } from './browser';
import { startApp } from './startApp';
import { button, eventually, press, scrollTo, see, seeHome, signIn } from './steps';
import { readStoredText } from './storage';

const addAuthenticator = async (page: Page) => {
  // These commands belong to Chromium's DevTools protocol. With `isUserVerified` set, the
  // authenticator confirms the user by itself and no system prompt blocks the test.
  const session = await page.context().newCDPSession(page);
  await session.send('WebAuthn.enable');
  const { authenticatorId } = await session.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      ctap2Version: 'ctap2_1',
      transport: 'internal',
      hasResidentKey: true,
      hasUserVerification: true,
      isUserVerified: true,
      hasLargeBlob: true,
    },
  });
  return async () => {
    const { credentials } = await session.send('WebAuthn.getCredentials', { authenticatorId });
    // A credential without a blob still gives an entry, so the length of the list is the number of
    // passkeys.
    return credentials.map(({ largeBlob = '' }) => atob(largeBlob));
  };
};

/** The user closes the system's second sheet, the one that writes the phrase. */
const cancelNextWrite = (page: Page) =>
  page.evaluate(() => {
    const { get } = navigator.credentials;
    navigator.credentials.get = async () => {
      // The real method is put back before the error is thrown, so just one call fails.
      // `NotAllowedError` is what browsers report when a user closes the prompt.
      navigator.credentials.get = get;
      throw new DOMException('Cancelled', 'NotAllowedError');
    };
  });

test('a phrase is backed up in a passkey, which signs in after a log-out', async () => {
  const app = await startApp();
  const page = await newPage({});
  // The authenticator must be in place before the app is asked to create a passkey.
  const readBlobs = await addAuthenticator(page);
  // A passkey can't belong to an IP address.
  await page.goto(app.url.replace('127.0.0.1', 'localhost'));
  await signIn(page);
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await press(page, 'Advanced');
  await press(page, 'Secure with Passkey');

  await cancelNextWrite(page);
  await press(page, 'Continue');
  // The passkey exists by now, but the cancelled step has left it without the phrase.
  await eventually(async () => expect(await readBlobs()).toEqual(['']));
  await eventually(async () =>
    expect(await button(page, 'Continue').getAttribute('aria-busy')).not.toBe('true'),
  );
  await press(page, "Don't ask me again");
  await see(page, 'Your recovery phrase is not backed up');

  await press(page, 'Secure with Passkey');
  await press(page, 'Continue');
  await see(page, 'Your recovery phrase is already backed up');
  // The second attempt made another passkey, and the first one stays as it was. Sorting makes the
  // check independent of the order in which they are listed.
  expect((await readBlobs()).sort()).toEqual(['', seededPhrase]);

  await press(page, 'Back');
  await scrollTo(page, 'Support');
  await press(page, 'Log out');
  await see(page, 'you need your passkey or your recovery phrase');
  await press(page, page.getByRole('alertdialog').getByRole('button', { name: 'Log out' }));
  await button(page, 'Sign in with another account').waitFor();
  // After a reload the account can only be offered from what was stored, and the check below makes
  // sure that the phrase isn't part of that.
  await page.reload();
  await see(page, '@juniper');
  expect(await accessibilityViolations(page)).toEqual([]);
  expect(await readStoredText(page)).not.toContain(seededPhrase);

  // The backend refuses the sign-in once. The account must stay on the screen, so that the same
  // button can be pressed again.
  await app.setRules([{ operation: 'PUT /v2/onboarding-state', status: 500 }]);
  const account = page.getByRole('button', { name: /@juniper/ });
  await press(page, account);
  await see(page, 'Failed, please try again');
  await app.setRules([]);
  await press(page, account);
  await seeHome(page);
});
