/*
 * Runs axe over the social screens and the start of a sign-up, once in each theme. Each test
 * starts its own app and walks through several screens, scanning each after a wait for text or for
 * a button that belongs there. The scans are steps in the walk, so a failure ends the test and
 * leaves its later screens unscanned.
 */
import type { Page } from 'playwright-core';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { button, fill, press, restingBox, see } from './steps';

/**
 * Comparing with an empty list makes a failure print the offending elements.
 */
const expectAccessible = async (page: Page) => expect(await accessibilityViolations(page)).toEqual([]);
/**
 * Takes the last match, because Playwright refuses to press a locator that matches several
 * elements.
 */
const tab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name }).last();

describe.each(['light', 'dark'] as const)('in the %s theme', colorScheme => {
  test('a thread, the light box and the composer pass axe', async () => {
    const app = await startApp();
    const text = 'Soup is on, @juniper. The recipe is in /kitchen as always.';
    // The embedded picture is what the light box opens further down.
    const { hash: quibHash } = await app.post('dot', text, { embeds: [`${app.url}/_media/soup.jpg`] });
    await app.call('juniper', 'createQuibLike', { quibHash });
    const page = await app.open(`/~/conversations/${quibHash}`, { colorScheme });
    await see(page, 'Soup is on');
    await expectAccessible(page);

    await press(page, page.getByRole('button', { name: /^Image/ }).last());
    await restingBox(button(page, 'Save image'));
    await expectAccessible(page);
    await press(page, 'Close');

    await press(page, 'Reply');
    await see(page, 'Replying to @dot');
    await expectAccessible(page);
  });

  test('explore, notifications, the drawer and a profile pass axe', async () => {
    const app = await startApp();
    const page = await app.open('/', { colorScheme });
    await press(page, tab(page, 'Explore'));
    await see(page, 'Suggested users');
    await expectAccessible(page);

    // The pattern accepts a label that goes on after this word.
    await press(page, tab(page, /^Notifications/));
    await see(page, 'liked your quib');
    await expectAccessible(page);

    await press(page, 'Open menu');
    await restingBox(button(page, 'Bookmarks'));
    await expectAccessible(page);

    await press(page, 'Juniper @juniper');
    await press(page, tab(page, 'Starter Packs'));
    await restingBox(button(page, 'Create'));
    await expectAccessible(page);
  });

  test('the landing screen and the first steps of a sign-up pass axe', async () => {
    const app = await startApp({ confirmEmails: true });
    // Opens with nobody signed in, which is what brings up the landing screen.
    const page = await app.open('/', { as: null, colorScheme });
    await restingBox(button(page, 'Create account'));
    await expectAccessible(page);

    await press(page, 'Create account');
    await see(page, 'Terms of Service');
    await expectAccessible(page);

    await fill(page, 'wren@mail.example');
    await press(page, 'Continue');
    await see(page, 'Verify phone');
    await expectAccessible(page);
  });
});
