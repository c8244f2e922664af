/*
 * Works through the developer screens by filling their fields and reading the messages that
 * follow. The first test carries one manifest all the way round, from generation through the
 * clipboard into the verify box, and then looks up two other domains. The second tries an address
 * without an embed, then one with an embed, and launches into an iframe.
 */
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { press, see, seeNo } from './steps';

test('a generated manifest verifies, and a domain that hosts another one is told so', async () => {
  const app = await startApp();
  const page = await app.open('/~/developers', { permissions: ['clipboard-read', 'clipboard-write'] });
  await press(page, 'Domains');
  const domain = page.getByRole('textbox', { name: /^Domain without protocol/ });
  await domain.fill('mine.example/path');
  await press(page, 'Generate domain manifest');
  await see(page, 'Invalid domain');

  // Scheme, capital and trailing space are all tolerated: the input is reduced to mine.example, as
  // the homeUrl below shows.
  await domain.fill('https://Mine.example ');
  await press(page, 'Generate domain manifest');
  await see(page, 'Manifest copied');
  const manifest = await page.evaluate(() => navigator.clipboard.readText());
  expect(JSON.parse(manifest).frame.homeUrl).toBe('https://mine.example');
  await page.getByRole('textbox', { name: 'Manifest (JSON)' }).fill(manifest);
  await press(page, 'Verify domain manifest');
  // Verification names the domain still in the field above, so that field must not change between
  // generating and verifying.
  await see(page, 'Valid for domain mine.example, ensure you host it there');
  for (const toast of ['Invalid domain', 'Manifest copied']) await seeNo(page, toast);
  expect(await accessibilityViolations(page)).toEqual([]);

  await domain.fill('tidepool.example');
  await press(page, 'Check domain status');
  // Anchored at both ends, so a longer message containing the word does not count.
  await see(page, /^Verified$/);
  // A www host is a domain of its own and does not inherit the verified state of tidepool.example.
  await domain.fill('www.tidepool.example');
  await press(page, 'Check domain status');
  await see(page, 'Generate manifest for www.tidepool.example');
});

test('the playground previews an embed, and launches the URL of its link', async () => {
  const app = await startApp();
  const page = await app.open('/~/developers/frames?frameUrl=https://crossings.example');
  const embedUrl = page.getByRole('textbox', { name: 'Embed URL' });
  await embedUrl.fill('https://nothing.example');
  await press(page, 'Preview');
  await see(page, 'No frame embed found');
  await embedUrl.fill('https://pantry.example');
  await press(page, 'Preview');
  await see(page, 'What’s for dinner?');

  await press(page, 'Launch');
  await page.frameLocator('iframe').getByText('It has a bed but never sleeps').waitFor();
});
