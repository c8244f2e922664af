import type { Page } from 'playwright-core';
import { parseEther } from 'viem';
import { addressNamed } from '../backend/wallet/assets';
import { startApp } from './startApp';
import { eventually, press, see, seeHome, seeNo } from './steps';

const field = (page: Page) => page.getByRole('textbox', { name: /happening/ }).last();
const form = (page: Page) => page.frameLocator('iframe');
const formButton = (page: Page, name: string) => form(page).getByRole('button', { name });

test('an action from the catalogue pays through the review and hands its draft back', async () => {
  const app = await startApp();
  const page = await app.open('/~/compose?text=Hello');
  await press(page, 'Composer actions');
  await see(page, 'Featured');
  await page.getByRole('textbox', { name: 'Search for actions' }).fill('greetings');
  await seeNo(page, 'Word count');
  await press(page, page.getByRole('button', { name: /^Postcard/ }));

  await page.waitForFunction(() =>
    document.querySelector('iframe')?.checkVisibility({ opacityProperty: true }),
  );
  await formButton(page, 'Sign it').click();
  await press(page, 'Brimlark');
  await see(page, 'Suggest onchain actions');
  await press(page, 'Cancel');
  await form(page).getByText('User rejected the request').waitFor();
  await seeNo(page, 'Suggest onchain actions');

  await formButton(page, 'Buy a stamp').click();
  await press(page, 'Continue');
  await see(page, 'Send 0.0005 ETH');
  await press(page, 'Confirm');
  await see(page, /from postcards\.example/);
  await press(page, 'Confirm');
  await form(page).getByText('The stamp is paid for.').waitFor();
  await eventually(async () =>
    expect(await app.chains.balanceOf(addressNamed('postcard printer'))).toBe(parseEther('0.0005')),
  );

  await formButton(page, 'Add to my quib').click();
  await eventually(async () =>
    expect(await field(page).inputValue()).toBe(
      'Hello Greetings from the seaside! https://postcards.example/1 ',
    ),
  );
  await page.locator('iframe').waitFor({ state: 'detached' });
  await press(page, 'Composer actions');
  await see(page, 'Recent');
  expect(await app.requests('POST /v2/composer-action')).toHaveLength(1);
});

test('a link runs an action in a sheet or on a screen, which shows its error', async () => {
  const app = await startApp();
  const page = await app.open('/~/composer-action?view=prompt&url=https://postcards.example/action');
  await formButton(page, 'Add to my quib').click();
  await eventually(async () =>
    expect(await field(page).inputValue()).toMatch(/^Greetings from the seaside!/),
  );
  await page.locator('iframe').waitFor({ state: 'detached' });

  await page.goto(`${app.url}/~/composer-action?url=https://tally.example/draft`);
  await see(page, 'Write something first');
  await press(page, 'Return to home');
  await seeNo(page, 'Write something first');
  await seeHome(page);
});
