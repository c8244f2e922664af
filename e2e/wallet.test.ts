/*
 * Drives the app's own wallet through its settings and two debug screens, and checks what gets
 * through to the chain. Each test starts an app, acts on a page, and compares what the screens and
 * sheets say with the test chains and the recorded backend requests. The debug screens are opened
 * as the admin, whose address then signs and pays.
 */
import type { Page } from 'playwright-core';
import { parseEther, toHex, verifyTypedData } from 'viem';
import { phraseOf } from '../backend/signIn/seededKeys';
import { seededAdminUsername as admin } from '../backend/users/people';
import { failingContract, maliciousAddress, suspiciousAddress } from '../backend/wallet/chains/contracts';
import { recoveryKeyResource } from '../backend/wallet/wallets';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import { button, eventually, openDebugMenu, openPhraseField, press, scrollTo, see, seeNo } from './steps';
import { readStoredText, waitUntilStored } from './storage';

const burnAddress = '0x000000000000000000000000000000000000dEaD';
/**
 * Method and path name an operation, both for looking up recorded requests and for a rule that
 * replaces its answer.
 */
const scan = 'POST /v2/wallet/evm-scan-action';

const openSettings = async (page: Page) => {
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await see(page, 'Verified addresses');
};

const openDebugScreen = async (app: App, row: string) => {
  const page = await app.open('/', { as: admin });
  await openDebugMenu(page);
  await press(page, row);
  return page;
};

/** Waits for the sheet to go, so that the next step can't find its buttons. */
const decide = async (page: Page, name: string) => {
  await press(page, name);
  await page.getByRole('dialog').waitFor({ state: 'detached' });
};

test('each account gets a wallet of its own after signing in, and can verify it', async () => {
  const app = await startApp();
  const page = await app.open('/', { as: 'pilar' });
  const former = await app.chains.addressOf('pilar');
  await openSettings(page);
  await press(page, 'Preferred wallet');
  await press(page, 'Brimlark');
  await page.getByRole('img', { name: 'Preferred' }).waitFor();
  // The sign-out comes only once a wallet resource has been posted, so there is a wallet that the
  // next account could wrongly take over.
  await eventually(async () => expect(await app.requests('POST /v2/wallet/resource')).not.toEqual([]));
  await page.goBack();
  await scrollTo(page, 'Support');
  await press(page, 'Log out');
  await press(page, page.getByRole('alertdialog').getByRole('button', { name: 'Log out' }));

  await (await openPhraseField(page)).fill(phraseOf('gus'));
  await press(page, 'Continue');
  // Asked again until the new account has an address, since its wallet is made after the sign-in.
  const address = await eventually(() => app.chains.addressOf('gus'));
  expect(address).not.toBe(former);

  await openSettings(page);
  await press(page, 'Verified addresses');
  await press(page, 'Verify Brimlark wallet');
  await see(page, 'Brimlark wallet address verified');
  await see(page, /^Brimlark Wallet$/);
  await see(page, address.slice(0, 6));
  await seeNo(page, 'Verify Brimlark wallet');

  // Once the address is stored, the wallet has left its marks in storage, and looking for the
  // recovery key there means something.
  await waitUntilStored(page, address);
  const { result } = await app.call('gus', 'walletResource', { name: recoveryKeyResource });
  expect(await readStoredText(page)).not.toContain(result.resource.value);
});

test('the review sheet stands between a request and the chain', async () => {
  const app = await startApp();
  const address = await app.chains.addressOf(admin);
  // Taken before anything is sent, as only the difference counts. One confirmed transaction adds
  // 1,111,111 wei; had the rejected one gone out too, it would be 2,222,222.
  const burnt = await app.chains.balanceOf(burnAddress);
  const page = await openDebugScreen(app, 'Connect Wallet');
  await press(page, 'Choose Preferred Wallet');
  await decide(page, 'Brimlark');

  await press(page, 'Send transaction');
  await see(page, 'Estimated Fees');
  // Going back counts as a refusal, so the caller gets an error instead of waiting forever.
  await page.goBack();
  await see(page, 'Error: user_rejected');
  await seeNo(page, 'Review transaction');

  await press(page, 'Send transaction');
  await see(page, 'Estimated Fees');
  await page.getByRole('dialog').getByText('Base', { exact: true }).waitFor();
  expect(await accessibilityViolations(page)).toEqual([]);
  // Without held blocks the transaction could be mined before its stored hash is looked for.
  await app.chains.hold();
  await decide(page, 'Confirm');
  const hash = (await page.getByText('Success: tx hash').innerText()).split(' ').at(-1) as `0x${string}`;
  await waitUntilStored(page, hash);
  await app.chains.release();
  await eventually(async () => expect(await app.chains.balanceOf(burnAddress)).toBe(burnt + 1111111n));
  // Once mined it is no longer pending. Its nonce is remembered for a while.
  await eventually(async () => expect(await readStoredText(page)).toContain('settledAt'));

  await press(page, 'Sign typed data');
  await see(page, 'Hello, Bob!');
  await decide(page, 'Confirm');
  const signature = (await page.getByText('Success: sig').innerText()).split(' ').at(-1);
  const scanned = (await app.requests(scan)).at(-1)?.body as { chainId: number; action: { params: never } };
  expect(scanned.chainId).toBe(1);
  // Verifies the signature against the very data that was scanned, so what was checked is also
  // what was signed.
  expect(await verifyTypedData(Object.assign(scanned.action.params, { address, signature }))).toBe(true);
});

test('every verdict of the scan is shown, and a dry run confirms nothing', async () => {
  const app = await startApp();
  const from = await app.chains.addressOf(admin);
  const page = await openDebugScreen(app, 'Embedded Wallet');
  await see(page, 'Connected: true');
  await page.getByLabel('Chain ID').fill('8453');
  const request = async (args: object) => {
    await page.getByLabel('Request', { exact: true }).fill(JSON.stringify(args));
    await press(page, 'Scan Request');
  };
  // Amounts are in wei, 1 unless given, and go in as hex, because JSON has no bigint.
  const send = (to: string, value = 1n) =>
    request({ method: 'eth_sendTransaction', params: [{ from, to, value: toHex(value) }] });

  await send(maliciousAddress, parseEther('0.25'));
  await see(page, 'High risk transaction');
  await press(page, 'Continue anyway');
  await see(page, 'Send 0.2500 ETH');
  // Passing the warning doesn't unlock the confirmation here: this screen only scans.
  expect(await button(page, 'Confirm').isDisabled()).toBe(true);
  await decide(page, 'Cancel');
  await see(page, 'User rejected the request.');

  await send(suspiciousAddress);
  await see(page, 'We believe this transaction might be unsafe.');
  await decide(page, 'Cancel');

  await send(failingContract);
  await see(page, 'The transaction would result in an error');
  await decide(page, 'Cancel');

  // 50 ETH is more than the 1 ETH this account holds, so the sheet shows the balance and offers
  // the address to fund.
  await send(burnAddress, parseEther('50'));
  await see(page, '1.000000 ETH');
  await decide(page, 'Copy address to fund');

  await request({ method: 'personal_sign', params: [toHex('I am the admin'), from] });
  await page.getByRole('dialog').getByText('I am the admin').waitFor();
  await decide(page, 'Cancel');
  // A transaction that would fail is scanned again and again while it is shown.
  const scanned = (await app.requests(scan)).map(({ body }) => JSON.stringify(body));
  // Repeats have equal bodies and count once in the set. Five requests were reviewed up to here,
  // and four different scans are expected of them.
  expect(new Set(scanned).size).toBe(4);

  // An answer without a verdict must not pass for a good one, so the sheet has to say that it
  // couldn't tell.
  await app.setRules([{ operation: scan, body: { result: {} } }]);
  await send(burnAddress);
  await see(page, "We couldn't confirm the safety of this transaction.");
  await decide(page, 'Cancel');
  // Still exactly 1 ETH: even a failed transaction would have cost its fee.
  expect(await app.chains.balanceOf(from)).toBe(parseEther('1'));
});
