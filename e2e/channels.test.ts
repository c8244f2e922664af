/*
 * Uses channels as a visitor, a member and an owner: following, joining, leaving, muting,
 * moderating, changing the cover and starting a streak. Several tests hold a request back to look
 * at the page while the answer is due, and then release it to check where the page settles. To
 * hold the first requests of a channel they need a page that already exists, so they open the
 * bookmarks and go to the channel from there.
 */
import type { Page } from 'playwright-core';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { button, eventually, holdRequests, leaveSheet, press, restingBox, scroll, see, seeNo } from './steps';

const seeButton = (page: Page, name: string) => button(page, name).waitFor();
/**
 * `first` is looked up again on each poll, so with two sheets open this waits until both are gone.
 * It returns at once if there is none.
 */
const sheetsClosed = (page: Page) => page.getByRole('dialog').first().waitFor({ state: 'detached' });

test('a visitor follows, favourites and gets notified; a refusal is undone', async () => {
  const app = await startApp();
  const page = await app.open('/~/channel/blank');
  await see(page, 'This channel has no quibs yet');
  expect(await accessibilityViolations(page)).toEqual([]);

  await press(page, 'Follow');
  await seeButton(page, 'Following');
  await press(page, 'Turn on notifications');
  await press(page, 'Channel menu');
  await seeButton(page, 'Do not notify');
  await press(page, 'Favorite');
  await seeButton(page, 'Unfavorite');

  // The refusal is prepared but held back, so the page first shows the unfollowed state and
  // returns to 'Following' once the answer arrives.
  await app.setRules([{ operation: 'DELETE /v2/feed-follows', status: 400 }]);
  const release = await holdRequests(page, '/v2/feed-follows');
  await press(page, 'Unfollow');
  await seeNo(page, 'Following');
  release();
  await seeButton(page, 'Unfollow');
  await see(page, 'Following');
});

test('a followed channel opens below its header, even while its feed is loading', async () => {
  const app = await startApp();
  const page = await app.open('/~/bookmarks');
  const release = await holdRequests(page, '/v2/feed-items');
  await page.goto(`${app.url}/~/channel/growers`, { waitUntil: 'commit' });
  const bottomOfHeader = async () => {
    const { y, height } = await restingBox(button(page, 'Manage'));
    return y + height;
  };
  // Less than 50 pixels from the top means that the header is scrolled nearly away. Once the feed
  // is in, the edge must also be below 0, so that the page hasn't jumped past the button.
  await eventually(async () => expect(await bottomOfHeader()).toBeLessThan(50));
  release();
  await seeButton(page, 'More');
  expect(await bottomOfHeader()).toBeLessThan(50);
  expect(await bottomOfHeader()).toBeGreaterThan(0);
});

test('an invite to a followed channel that arrives after the feed comes into view whole', async () => {
  const app = await startApp();
  // Followed first, because a followed channel opens scrolled past its header.
  await app.call('juniper', 'createFeedFollow', { feedKey: 'noise' });
  const page = await app.open('/~/bookmarks');
  const release = await holdRequests(page, '/v1/channel-details');
  await page.goto(`${app.url}/~/channel/noise`, { waitUntil: 'commit' });
  const name = page.getByRole('heading', { name: 'Noise' });
  // A negative y puts the name above the visible area; the late invite has to bring it back to
  // more than 100 pixels from the top.
  await eventually(async () => expect((await restingBox(name)).y).toBeLessThan(0));
  release();
  await see(page, 'okon invited you to join');
  await eventually(async () => expect((await restingBox(name)).y).toBeGreaterThan(100));
});

test('muting the author of every loaded quib brings in older ones by others', async () => {
  const app = await startApp();
  // Posted first, so it lies below the fifteen quibs by dot.
  await app.post('pilar', 'Does this channel have a topic?', { channelKey: 'blank' });
  // A page of quibs so tall that the next page isn't requested yet.
  const text = `Echo.${'\n'.repeat(11)}Echo.`;
  // Twelve lines each, so the 15 quibs come to at least 180 lines.
  for (let number = 0; number < 15; number += 1) await app.post('dot', text, { channelKey: 'blank' });
  const page = await app.open('/~/channel/blank');
  await press(page, page.getByRole('button', { name: 'More', exact: true }).first());
  await press(page, 'Mute user');
  await press(page, 'Mute');
  await see(page, 'Does this channel have a topic?');
});

test('a channel opens from a tag and from the drawer', async () => {
  const app = await startApp();
  await app.post('dot', 'First loaf that rose.', { channelKey: 'bread' });
  const page = await app.open();
  await press(page, page.getByRole('link', { name: 'Channel bread' }).first());
  await see(page, 'Starters, crumb shots');

  await press(page, 'Back');
  await press(page, 'Open menu');
  await press(page, page.getByRole('button', { name: /^Walks/ }).last());
  await see(page, 'whether your feet are dry');
});

test('an invite is accepted on the page, and the member leaves again', async () => {
  const app = await startApp();
  const page = await app.open('/~/channel/noise');
  await see(page, 'okon invited you to join');
  // `count` doesn't wait, so it comes after the invite is seen.
  expect(await button(page, 'New quib').count()).toBe(0);
  const release = await holdRequests(page, '/v1/manage-channel-users');
  await press(page, 'Join channel');
  // The composer opens while the join is still held, so the page must treat the visitor as a
  // member before the backend has answered.
  await press(page, 'New quib');
  await page.getByRole('textbox', { name: /happening/ }).fill('For members');
  release();
  await press(page, 'Quib');
  await press(page, 'Quib now');
  await see(page, 'Conversation in');
  const { items } = (await app.call('juniper', 'getFeedItems', { feedKey: 'noise', feedType: 'default' }))
    .result;
  expect(items.map(({ quib }) => quib.text)).toContain('For members');

  await press(page, 'Back');
  await press(page, 'Member');
  await press(page, 'Leave as member');
  await press(page, 'Leave');
  await sheetsClosed(page);
  // Leaving ends the membership but not the follow.
  await seeButton(page, 'Following');
});

test('invite links: a wrong code, a missing channel, a ban, and a valid one', async () => {
  const app = await startApp();
  const link = (key: string, code: string) => `/~/channel/${key}/join?inviteCode=${code}`;
  const page = await app.open(link('digest', 'wrong'));
  await press(page, 'Join channel');
  await see(page, 'Invite code is no longer valid');
  await press(page, 'Not now');
  await sheetsClosed(page);

  await leaveSheet(page, app.url + link('nowhere', 'x'));
  await see(page, "This channel doesn't exist.");
  await press(page, 'Close');
  await sheetsClosed(page);

  await leaveSheet(page, app.url + link('back-room', 's3cr'));
  // The ban shows when one tries to join, whereas the missing channel is reported without a press.
  await press(page, 'Join channel');
  await see(page, 'Access restricted');

  await page.goto(app.url + link('digest', 'd1ge'));
  await press(page, 'Join channel');
  await see(page, "You've joined Digest");
  await seeButton(page, 'Channel menu');
});

test('an owner pins, unpins and hides a quib, and bans its author', async () => {
  const app = await startApp();
  const older = await app.post('pilar', 'Leeks are in.', { channelKey: 'growers' });
  const newer = await app.post('pilar', 'Slugs found the leeks.', { channelKey: 'growers' });
  const page = await app.open('/~/channel/growers');
  // Opens the menu of the quib with this text and picks a row. Outer divs hold the text and a More
  // button too; nested ones come later in document order, so `last` takes the innermost div that
  // holds both. Waiting for the sheet to go and the quib to rest keeps the press from landing on
  // something that still moves.
  const moderate = async (text: string, row: string) => {
    await sheetsClosed(page);
    await restingBox(page.getByText(text).filter({ visible: true }).last());
    const more = page.getByRole('button', { name: 'More', exact: true });
    await press(
      page,
      page.locator('div').filter({ hasText: text }).filter({ has: more }).last().locator(more),
    );
    await press(page, row);
  };

  await moderate(newer.text, 'Pin to channel');
  await press(page, "Don't notify");
  await see(page, 'Quib pinned');
  await moderate(newer.text, 'Unpin from channel');
  await see(page, 'Quib unpinned');

  await moderate(newer.text, 'Hide from channel');
  await press(page, 'Hide');
  await seeNo(page, newer.text);

  await moderate(older.text, 'Ban from channel');
  await press(page, 'Ban');
  await see(page, 'pilar was banned');
  await seeNo(page, older.text);
});

test('a cover is applied, but not one whose preview was closed during the upload', async () => {
  const app = await startApp();
  const page = await app.open('/~/channel/growers');
  await seeButton(page, 'More');
  const pickAndApply = async () => {
    // The channel opens scrolled past its header, so this goes back up to the cover.
    await scroll(page, -600);
    const chooser = page.waitForEvent('filechooser');
    await press(page, 'Change cover');
    await (await chooser).setFiles('backend/media/soup.jpg');
    await press(page, 'Apply');
  };

  // Holding this request keeps the first upload unfinished while its preview is closed. Both
  // uploads then go on together, and just one of them may end in a PATCH.
  const release = await holdRequests(page, '/v1/generate-image-upload-url');
  await pickAndApply();
  await press(page, 'Close');
  await pickAndApply();
  release();
  await sheetsClosed(page);
  expect(await app.requests('PATCH /v2/channels-owned')).toHaveLength(1);
});

test('a streak is started from the profile, and then shows its window', async () => {
  const app = await startApp();
  // Ends running streaks, so that the profile offers to start one.
  await app.call('juniper', 'stopActiveChannelStreaks');
  const page = await app.open('/juniper');
  await press(page, 'Start a streak');
  await press(page, "Let's go");
  await press(page, page.getByRole('dialog').getByText('/kitchen'));
  await see(page, 'Quib in /kitchen to get started.');
  await press(page, 'Go to channel');
  await seeButton(page, 'Channel menu');

  await press(page, 'Back');
  await press(page, '1d streak in /kitchen');
  await see(page, 'You have 24h left to quib');
});
