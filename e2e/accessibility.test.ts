/*
 * Runs axe over several of the app's screens in a browser, in the light and dark themes. Each scan
 * comes after a wait for some text, so that axe judges the intended screen and not the one before
 * it.
 */
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { press, see } from './steps';

test.each(['light', 'dark'] as const)('the home screen passes axe in the %s theme', async colorScheme => {
  const app = await startApp();
  // A mention, a channel link, a reply and a like put more kinds of element on the screen to be
  // scanned.
  const { hash: quibHash } = await app.post('dot', 'Peas are up. Come and see them, @pilar, in /growers.');
  await app.post('hal', 'Mine too.', { parent: { hash: quibHash } });
  await app.call('juniper', 'createQuibLike', { quibHash });
  const page = await app.open('/', { colorScheme });
  await see(page, 'Peas are up.');
  expect(await accessibilityViolations(page)).toEqual([]);
});

test('channels, direct quibs, settings and connected apps pass axe in both themes', async () => {
  const app = await startApp();
  const page = await app.open('/~/channel/growers');
  const check = async (text: string) => {
    await see(page, text);
    for (const colorScheme of ['dark', 'light'] as const) {
      // Switches the theme on the open page, so the steps that led there needn't be repeated.
      await page.emulateMedia({ colorScheme });
      expect(await accessibilityViolations(page)).toEqual([]);
    }
  };
  await press(page, 'Channel menu');
  await press(page, 'Manage channel');
  await press(page, 'Manage members');
  await check('Owner');

  // Matches the label with or without a space, and with anything after it.
  await press(page, page.getByRole('tab', { name: /^Direct ?Quibs/i }));
  await check('Slow trains');
  await press(page, page.getByText('Slow trains'));
  await check('Coming back to this');

  await page.goto(`${app.url}/~/settings/advanced`);
  await check('Secure with Passkey');
  await press(page, 'Manage connected apps');
  await press(page, 'Disconnect Sprocket');
  await check('Use in-app purchase');
});
