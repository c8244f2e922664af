/*
 * Follows cashtags and contract addresses from quibs and profiles to the pages of tokens, and
 * checks what these show when data is complete, late or absent. Links are found by their
 * accessible name through one helper, and the chains are used where a balance matters.
 */
import type { Page } from 'playwright-core';
import { acorn, addressNamed, tokenWithoutDecimals } from '../backend/wallet/assets';
import { webOrigin } from '../backend/webOrigin';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { button, eventually, press, see, seeNo } from './steps';

/**
 * Screens that were left can stay in the document, so hidden links are passed over.
 */
const link = (page: Page, name: string | RegExp) =>
  page.getByRole('link', { name, exact: true }).filter({ visible: true });

test('a cashtag opens its coins, largest tokens and quibs; a token shows its holders from the chain', async () => {
  const app = await startApp();
  const quib = await app.post('dot', 'Saving up in $Acorn for a rope ladder.');
  const page = await app.open(`/dot/${quib.hash.slice(0, 10)}`);
  await press(page, link(page, '$Acorn'));

  await link(page, 'Coin ACORN').waitFor();
  // Reads the labels in the order of the document, so the comparison covers the ranking as well as
  // the names.
  const tokens = await link(page, /^Token /).evaluateAll(rows => rows.map(row => row.ariaLabel));
  expect(tokens).toEqual(['Token Tree House Acorn', 'Token Acorn Finance', 'Token Golden Acorn']);
  await see(page, 'for a rope ladder');
  await eventually(async () => expect(await app.requests('GET /v2/swaps/token')).toHaveLength(3));
  // The list of tokens must do without the chains, so none has been started by now. The gift below
  // needs one, and has to come after this check.
  expect(await app.chains.running()).toEqual([]);

  // ACORN has 18 decimals, so this gives 5,000. The row then shows 5K, worth $210.00 or 4.2 cents
  // each, and 0.05% of the supply.
  await app.chains.give(await app.chains.addressOf('dot'), 5_000n * 10n ** 18n, { token: acorn.address });
  await press(page, link(page, 'Token Tree House Acorn'));
  await see(page, '+12.4%');
  await link(page, /dot.*\$210\.00.*5K \(0\.05%\)/).waitFor();
  await button(page, 'Swap').waitFor();
  expect(await accessibilityViolations(page)).toEqual([]);
});

test('a contract address opens its token, or says that nothing is known yet', async () => {
  const app = await startApp();
  const { address } = tokenWithoutDecimals;
  const quib = await app.post('dot', `Look at ${address} today`, {
    embeds: [`${webOrigin}/~/ca/${address}`],
  });
  // An address that no token belongs to. In the bio it becomes a link like that of a real token,
  // and the page has to say that it knows nothing yet.
  const unknown = addressNamed('nothing here');
  await app.call('dot', 'updateUser', { bio: `Tips to ${unknown}` });
  // Makes the list of holders fail while the token itself still loads, so its name and the apology
  // appear together.
  await app.setRules([{ operation: 'GET /v2/token-holders', status: 400 }]);

  const page = await app.open(`/dot/${quib.hash.slice(0, 10)}`);
  await link(page, 'Token TIDE').waitFor();
  await press(page, link(page, address));
  await see(page, 'Tidepool');
  await see(page, "It's taking a little longer than usual");

  await page.goto(`${app.url}/dot`);
  await press(page, link(page, unknown));
  await see(page, 'Still gathering data');
  await seeNo(page, 'Learn more');

  await page.goto(`${app.url}/~/ca/${address}`);
  await link(page, 'Token Tidepool').waitFor();
  expect(await accessibilityViolations(page)).toEqual([]);
  await press(page, 'Back');
  await seeNo(page, 'Sorted by market cap');
});
