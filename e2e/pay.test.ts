/*
 * Sends payments between users on a test chain and compares the balances with what the app says
 * about them. Tests fill in the Pay sheet and disturb it on the way: requests are held, blocks are
 * stopped, or a node refuses. Dot and Otto both start with 250 USDC, so the expected balances are
 * sums that follow from the payments that went through. A payment counts as made once, however
 * often it is confirmed, and one that fails must not move anything.
 */
import type { Page } from 'playwright-core';
import { toHex } from 'viem';
import { usdc } from '../backend/wallet/assets';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import { button, eventually, holdRequests, press, restingBox, see, seeNo, sheetsGone, signIn } from './steps';

const primaryAddress = 'GET /v2/get-primary-address';

/**
 * USDC has six decimals, so 250,000,000 units are read as 250 dollars.
 */
const dollarsOf = async ({ chains }: App, username: string) =>
  Number(await chains.balanceOf(await chains.addressOf(username), { token: usdc.address })) / 1e6;

const expectDollars = (app: App, dot: number, otto: number) =>
  eventually(async () =>
    expect([await dollarsOf(app, 'dot'), await dollarsOf(app, 'otto')]).toEqual([dot, otto]),
  );

/**
 * The wallet is chosen on the first payment. Later presses of "Pay" in the same test go straight
 * to the amount.
 */
const payWithOwnWallet = async (page: Page) => {
  await press(page, 'Pay');
  await see(page, 'Choose your wallet');
  await press(page, 'Brimlark');
};

const segment = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

test('a payment in USDC moves the exact amount once, however often it is confirmed or reopened', async () => {
  const app = await startApp();
  const page = await app.open('/otto', { as: 'dot' });
  await payWithOwnWallet(page);
  const amount = page.getByRole('textbox', { name: 'Amount in dollars' });
  await amount.fill('9999999999.99');
  // Text wider than its field would have to scroll, so this checks that even a very long amount is
  // shown whole.
  expect(await amount.evaluate(field => field.scrollWidth <= field.clientWidth)).toBe(true);
  // One cent more than the balance of 250.00 must already be refused.
  await amount.fill('250.01');
  await see(page, 'You only have 250.00 USDC in your wallet.');
  expect(await button(page, 'Insufficient funds').isDisabled()).toBe(true);
  expect(await accessibilityViolations(page)).toEqual([]);

  // A node reports a refusal in the body while the HTTP status is 200, so the status alone would
  // look like success.
  const refusal = { error: { code: -32000, message: 'insufficient funds for gas * price + value' } };
  await app.setRules([
    { operation: 'POST /8453/eth-rpc eth_sendRawTransaction', status: 200, body: refusal },
  ]);
  // When both separators occur, the last one marks the decimals and the other is dropped, so this
  // becomes 1234.56.
  await amount.fill('1.234,56');
  expect(await amount.inputValue()).toBe('1234.56');
  await amount.fill('');
  // The keys come one at a time, as from a person. The third decimal is not taken, which leaves
  // 4.03 and not a rounded 4.04.
  await amount.pressSequentially('4.039');
  await press(page, 'Confirm');
  await see(page, 'Send failed.');
  await app.setRules([]);

  // While the node's answers are held, the first payment stays under way. Meanwhile the tab is
  // changed, "Confirm" is pressed again, and the sheet is closed and reopened.
  const release = await holdRequests(page, '/8453/eth-rpc');
  await press(page, 'Confirm');
  // Whatever a node wants by now, the payment keeps to the fee that was shown.
  const price = 10n ** 12n;
  const priceRead = 'POST /8453/eth-rpc eth_maxPriorityFeePerGas';
  await app.setRules([{ operation: priceRead, body: { result: toHex(price) } }]);
  await press(page, segment(page, 'Other'));
  await see(page, 'Paybot');
  await press(page, segment(page, 'USDC'));
  // A forced click skips the check that the button is enabled, as the app itself has to ignore the
  // press.
  await button(page, 'Confirm').click({ force: true });
  await page.keyboard.press('Escape');
  await sheetsGone(page);
  await press(page, 'Pay');
  expect(await amount.inputValue()).toBe('4.03');
  await restingBox(button(page, 'Confirm'));
  await button(page, 'Confirm').click({ force: true });
  release();
  await see(page, 'You paid @otto $4.03');
  await sheetsGone(page);
  // One payment of 4.03 gives 250 − 4.03 = 245.97 and 250 + 4.03 = 254.03. A second would have
  // left Dot with 241.94.
  await expectDollars(app, 245.97, 254.03);
  const { transactions } = await app.chains.reader().getBlock({ includeTransactions: true });
  expect(transactions[0]?.maxFeePerGas).toBeLessThan(price);
  expect(await app.requests('POST /v2/complete-peer-to-peer-payment')).toHaveLength(1);

  // The address that was just used is not trusted when it can't be read again.
  await app.setRules([{ operation: primaryAddress, status: 500 }]);
  await press(page, 'Pay');
  await see(page, 'Unstable connection');
  await app.setRules([]);
  await press(page, 'Retry');
  await press(page, segment(page, 'Other'));
  await press(page, page.getByRole('button', { name: /^Payflow/ }));
  await seeNo(page, 'Paybot');
  await page.getByPlaceholder('Amount in USDC').fill('1');
  await press(page, 'Send');
  await press(page, 'Continue');
  await see(page, 'Send 1 USDC');
  await press(page, 'Confirm');
  await see(page, /from payflow\.example/);
  await press(page, 'Confirm');
  await see(page, 'Transaction Sent');
  // The mini app's payment takes one more dollar from the balances above: 245.97 becomes 244.97,
  // and 254.03 becomes 255.03.
  await expectDollars(app, 244.97, 255.03);
});

test('a payment that the chain refuses is not left standing as paid, and one that waits is pending', async () => {
  const app = await startApp();
  const page = await app.open('/otto', { as: 'dot' });
  await press(page, 'Pay');
  await see(page, 'Install');
  expect(await accessibilityViolations(page)).toEqual([]);
  await press(page, 'Brimlark');
  await page.getByRole('textbox', { name: 'Amount in dollars' }).fill('3');
  // The node still takes the transaction, but it fails on the chain, so the app can't learn of it
  // from the sending.
  await app.chains.revertNext();
  await press(page, 'Confirm');
  await see(page, 'Your payment of $3.00 to @otto failed');
  await expectDollars(app, 250, 250);

  // The app says "paid" before any block holds the payment. Whoever calls this has to release the
  // chain afterwards, or the payment stays pending.
  const payWhileBlocksAreHeld = async (amount: string) => {
    await sheetsGone(page);
    await app.chains.hold();
    await press(page, 'Pay');
    await page.getByRole('textbox', { name: 'Amount in dollars' }).fill(amount);
    await press(page, 'Confirm');
    await see(page, `You paid @otto $${amount}.00`);
  };
  await payWhileBlocksAreHeld('4');
  const otherDevice = await app.chains.walletOf('dot');
  const { address } = otherDevice.account;
  // The count covers mined transactions only, so it is the very nonce that the waiting payment
  // uses.
  const nonce = await otherDevice.getTransactionCount({ address });
  // With the same nonce and a much higher gas price, this transfer to Dot's own address takes the
  // place of the payment, which then can never be mined.
  await otherDevice.sendTransaction({ to: address, nonce, gasPrice: 10n ** 12n });
  await app.chains.release();
  await see(page, 'Your payment of $4.00 to @otto failed');

  await payWhileBlocksAreHeld('2');
  await sheetsGone(page);
  await press(page, 'Pay');
  await page.getByRole('textbox', { name: 'Amount in dollars' }).fill('2');
  // The first 2 dollars are still waiting, so the same amount to the same person might be a
  // mistake. The test leaves without confirming it.
  await see(page, 'The same payment may already have been made.');
  await page.goto(app.url);
  await press(page, page.getByRole('tab', { name: /^Wallet/ }).last());
  await press(page, page.getByRole('tab', { name: 'Activity' }).last());
  const pending = page.getByTestId('pending-transaction');
  await pending.waitFor();
  await app.chains.release();
  await pending.waitFor({ state: 'detached' });
  // Only the 2 dollars have moved. The failed payments of 3 and 4 dollars must leave no trace in
  // the balances.
  await expectDollars(app, 248, 252);
});

test('someone without a wallet can be sent a message, and a chat has a Pay tile', async () => {
  const app = await startApp();
  const page = await app.open('/gus', { as: null });
  // Signing in replaces the wallet, which the Pay button must follow.
  await signIn(page);
  await payWithOwnWallet(page);
  await see(page, '@gus needs to connect a wallet to receive your payment.');
  // This leads from the failed payment to a chat with Gus, whose details hold the Pay tile tried
  // below.
  await press(page, 'Send a message');
  await sheetsGone(page);
  await page.getByRole('textbox', { name: 'Write a message' }).fill('Get a wallet');
  await press(page, 'Send');
  await page.getByTestId('message-bubble').waitFor();
  await press(page, 'Conversation details');
  await see(page, 'Archive');
  await press(page, 'Pay');
  // The tile finds no wallet for Gus either, and must say so here as well.
  await see(page, 'No wallet found');
  await press(page, 'Cancel');
  await sheetsGone(page);
});
