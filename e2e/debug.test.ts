/*
 * Drives the debug menu through a browser page, with an app started for each test. One helper
 * signs in as a given user and opens the menu, and another wraps the checks of a single row and
 * returns to the menu, ready for the next. What a button copies is read back through the page's
 * clipboard, while the effect of the reset is read from the backend.
 */
import type { Page } from 'playwright-core';
import { phraseOf } from '../backend/signIn/seededKeys';
import { seededAdminUsername } from '../backend/users/people';
import type { App } from './startApp';
import { startApp } from './startApp';
import { button, fill, openDebugMenu, press, see } from './steps';

const openMenu = async (app: App, as: string) => {
  const page = await app.open('/', { as });
  await openDebugMenu(page);
  return page;
};

const visit = async (page: Page, row: string, steps: () => Promise<unknown>) => {
  await press(page, row);
  await steps();
  await press(page, 'Back');
  await see(page, 'Debug Menu');
};

const readClipboard = (page: Page) => page.evaluate(() => navigator.clipboard.readText());

test('the histories and tools of the debug menu work, and show no secret', async () => {
  const app = await startApp();
  const page = await openMenu(app, 'juniper');
  // Granted before the first copy, because the browser guards navigator.clipboard with these
  // permissions and readClipboard would otherwise be refused.
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  const pressAndSee = async (name: string, text: string) => {
    await press(page, name);
    await see(page, text);
  };
  expect(await button(page, 'Scanner').count()).toBe(0);

  await visit(page, 'Logs', () => pressAndSee('Add dummy log', 'Dummy log'));
  await visit(page, 'Errors', () => pressAndSee('Copy errors to clipboard', 'Copied errors to clipboard'));
  await visit(page, 'Navigation History', async () => {
    await pressAndSee('Copy to clipboard', 'Navigation history copied to clipboard');
    // The Logs screen was opened and left earlier in this test, so its entry must outlast the
    // visit. Keep that visit before this one.
    expect(JSON.parse(await readClipboard(page))).toContainEqual(
      expect.objectContaining({ name: 'DebugLogs' }),
    );
  });
  await visit(page, 'Storage', async () => {
    await see(page, 'AsyncStorage Keys');
    const shown = await page.locator('body').innerText();
    // The closing quote belongs to the match: a key that ends in auth-token is caught, while a
    // longer name that merely starts that way is not.
    for (const secret of [phraseOf('juniper'), 'auth-token"']) expect(shown).not.toContain(secret);
  });
  await visit(page, 'Push Notifications', () =>
    pressAndSee('Trigger test push notification', 'Successfully triggered'),
  );
  await visit(page, 'Release', () => see(page, 'isEmergencyLaunch'));
  await visit(page, 'Feed', async () => {
    await pressAndSee('Copy Home feed JSON', 'Copied feed JSON to clipboard');
    expect(JSON.parse(await readClipboard(page)).pages).not.toEqual([]);
  });
  await press(page, 'Navigate To');
  await fill(page, 'anywhere.example/~/settings/data-usage');
  // The exact name leaves out 'Navigate To', and last picks the latest match in the document.
  await press(page, page.getByRole('button', { name: 'Navigate', exact: true }).last());
  await see(page, 'Slow Connection Only');
});

test('an admin can make a test purchase and reset to a new user', async () => {
  const app = await startApp();
  const page = await openMenu(app, seededAdminUsername);
  await visit(page, 'In-app Purchases', async () => {
    await press(page, 'Purchase');
    await see(page, 'Purchase successful');
  });
  const { user } = (await app.call('dot', 'getUserByUsername', { username: 'dot' })).result;
  // Gives the admin at least one follow, so the zero at the end can come only from the reset.
  await app.call(seededAdminUsername, 'createFollow', { targetZun: user.zun });
  // Pressed directly and not through visit, since this path ends at the reload notice instead of
  // back on the menu.
  await press(page, 'Feed');
  await press(page, 'Reset to new user experience');
  await press(page, 'Unfollow and reset');
  await see(page, 'The app will now reload');
  const { result } = await app.call('dot', 'getUserByUsername', { username: seededAdminUsername });
  expect(result.user.followingCount).toBe(0);
});
