/*
 * Walks through running a channel: creating and editing it, changing roles, inviting, unbanning
 * and listing members. The tests press through the pages and often ask the backend afterwards,
 * because a page can show a change before it is stored. Rules make the backend refuse a request or
 * give a made-up answer, and they have to be set before the request goes out.
 */
import type { Page } from 'playwright-core';
import { type App, startApp } from './startApp';
import { button, eventually, fill, holdRequests, press, scrollTo, see, seeNo } from './steps';

const channelKey = 'growers';

/**
 * Waits for a text of the hub, so that callers can press at once. The options go to `open`
 * unchanged; `as` picks the user.
 */
const openHub = async (app: App, options?: Parameters<App['open']>[1]) => {
  const page = await app.open(`/~/channel/${channelKey}`, options);
  await press(page, 'Manage');
  await see(page, 'Available on web');
  return page;
};

/**
 * Exact, because Playwright otherwise accepts part of a name in either case, so 'Title' could find
 * a longer label too.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

/**
 * Comparing the whole list also catches a request that was sent twice.
 */
const bodiesOf = async (app: App, operation: string) =>
  (await app.requests(operation)).map(({ body }) => body);

/**
 * Bans name their target by zun, the tests by username.
 */
const zunOf = async (app: App, username: string) =>
  (await app.call('juniper', 'getUserByUsername', { username })).result.user.zun;

test('a new channel is paid for with a swipe, opens, and can be edited', async () => {
  const app = await startApp();
  const page = await app.open();
  await press(page, 'Open menu');
  await press(page, 'Create a channel');
  await see(page, 'You have 12,000 zints');
  await fill(page, 'Cats');
  await see(page, 'Channel name cats is not available');
  // The browser must not take a swipe on it for its own, which goes back.
  const slider = page.getByRole('button', { name: /^Pay/, disabled: true });
  // `pan-y` leaves vertical panning to the browser and sideways movement to the page.
  expect(await slider.evaluate(element => getComputedStyle(element).touchAction)).toBe('pan-y');
  await fill(page, 'Ferns');
  // Matches once the button is enabled, so it waits until the new name is accepted. The dispatched
  // click stands in for the swipe and involves no pointer.
  await page.getByRole('button', { name: /^Pay/, disabled: false }).dispatchEvent('click');

  await press(page, 'Manage');
  // 12,000 zints before and 9,500 after: the channel cost 2,500.
  expect((await app.call('juniper', 'getChannelCreationInfo')).result.zintsBalance).toBe(9500);
  await press(page, 'Edit details');
  await field(page, 'Description').fill('Fronds only.');
  await field(page, 'Title').fill('Guide');
  // A title without a target can't be saved.
  await page.getByRole('button', { name: 'Save changes', disabled: true }).waitFor();
  await field(page, 'Target').fill('https://ferns.example');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Change image');
  await (await chooser).setFiles('backend/media/moss.jpg');
  await page.locator('img[src^="blob:"]').waitFor({ state: 'attached' });
  // With the first save held, the forced click lands while it is still pending; `force` skips the
  // wait for an enabled button. The single recorded body proves that the second click sent
  // nothing.
  const release = await holdRequests(page, '/v2/channels-owned');
  await press(page, 'Save changes');
  await button(page, 'Save changes').click({ force: true });
  release();
  await see(page, 'Channel updated');
  expect(await bodiesOf(app, 'PATCH /v2/channels-owned')).toEqual([
    {
      key: 'ferns',
      description: 'Fronds only.',
      headerAction: { title: 'Guide', target: 'https://ferns.example' },
      imageUrl: expect.stringMatching(/\/original$/),
    },
  ]);

  await press(page, 'Who can quib');
  // Refused once, so the same press works the second time.
  await app.setRules([{ operation: 'PATCH /v2/channels-owned', status: 400, times: 1 }]);
  const membersOnly = page.getByRole('radio', { name: 'Members only' });
  await press(page, membersOnly);
  await see(page, 'Failed to update channel');
  // The choice falls back to the stored value.
  await page.getByRole('radio', { name: 'Everyone, Everyone can quib and reply', checked: true }).waitFor();
  await press(page, membersOnly);
  await eventually(async () =>
    expect((await app.call('dot', 'getChannel', { key: 'ferns' })).result.channel.publicQuibbing).toBe(false),
  );
});

test('the owner promotes, demotes, removes and invites; a refused removal brings the row back', async () => {
  const app = await startApp();
  const page = await openHub(app);
  const manage = async (username: string, step: string) => {
    await fill(page, username);
    await press(page, `Manage @${username}`);
    await press(page, step);
  };
  const usernamesWith = async (role: 'member' | 'moderator') =>
    (
      await app.call('juniper', 'getChannelUsersForManagement', { channelKey, role, limit: 100 })
    ).result.users.map(({ user }) => user.username);

  await press(page, 'Manage members');
  await see(page, 'Add up to 10 mods');
  await manage('tove', 'Add as moderator');
  await see(page, 'Pending');
  // 'View profile' belongs to the user's sheet, so its absence means that the next row can be
  // reached.
  await seeNo(page, 'View profile');
  await manage('fenna', 'Remove moderator');
  await press(page, 'Confirm');
  // A pending moderator is left out of this list, so in spite of tove it is empty once fenna is
  // demoted.
  await eventually(async () => expect(await usernamesWith('moderator')).toEqual([]));
  await seeNo(page, 'View profile');

  await app.setRules([{ operation: 'DELETE /v1/manage-channel-users', status: 400, times: 1 }]);
  await manage('pilar', 'Remove member');
  await press(page, 'Confirm');
  await see(page, 'Failed to remove member');
  await seeNo(page, 'View profile');
  // Finding the row again proves that the refused removal was undone.
  await manage('pilar', 'Remove member');
  await press(page, 'Confirm');
  await see(page, 'No users found');
  await eventually(async () => expect(await usernamesWith('member')).not.toContain('pilar'));
  await seeNo(page, 'View profile');

  await press(page, 'Add member');
  await see(page, 'Share invite link');
  await fill(page, 'pilar');
  await press(page, 'Invite @pilar');
  await see(page, 'Previously removed');
  await press(page, 'Confirm');
  await see(page, 'Invite sent to');
  await button(page, 'Invited').waitFor();
  // Asked as pilar, since `viewerContext` is about the user who asks.
  const { details } = (await app.call('pilar', 'getChannelDetails', { key: channelKey })).result;
  expect(details.viewerContext?.invite).toMatchObject({ role: 'member', inviter: { username: 'juniper' } });
});

test('a moderator unbans a user after a failed load, and copies a link that was just reset', async () => {
  const app = await startApp();
  await app.call('juniper', 'banUserFromChannel', { channelKey, banZun: await zunOf(app, 'dot') });
  // The permissions let the page write the link and the test read it back.
  const page = await openHub(app, { as: 'fenna', permissions: ['clipboard-read', 'clipboard-write'] });
  await seeNo(page, 'Who can quib');

  // Without `times`, a repeated request is refused as well, until the rules are cleared.
  await app.setRules([{ operation: 'GET /v1/channel-banned-users', status: 400 }]);
  await press(page, 'Banned users');
  await see(page, 'Unstable connection');
  await app.setRules([]);
  await press(page, 'Retry');
  await press(page, 'Manage @dot');
  await press(page, 'Unban');
  await see(page, 'Unban from channel');
  await press(page, 'Unban');
  await see(page, 'dot was unbanned');
  await button(page, 'Manage @dot').waitFor({ state: 'detached' });
  await seeNo(page, 'View profile');

  await page.goBack();
  await press(page, 'Invite link');
  await press(page, 'Reset link');
  await see(page, 'Invite link was reset');
  await press(page, page.getByText('Share invite link'));
  await see(page, 'Link copied to clipboard');
  const link = new URL(await page.evaluate(() => navigator.clipboard.readText()));
  // Read after the reset, so a link that still carries the old code fails the comparison.
  const { inviteCode } = (await app.call('fenna', 'getChannel', { key: channelKey })).result.channel;
  expect(link.pathname + link.search).toBe(`/~/channel/${channelKey}/join?inviteCode=${inviteCode}`);
});

test('a list of 1,000 members renders a screenful of rows, and a sheet only on request', async () => {
  const app = await startApp();
  const users = Array.from({ length: 1000 }, (_, index) => ({
    user: { zun: 50_000 + index, username: `grower${index}`, displayName: `Grower ${index}` },
    relation: 'member',
    channelContext: { role: 'member' },
  }));
  await app.setRules([{ operation: 'GET /v1/channel-users', body: { result: { users } } }]);
  const page = await app.open(`/~/channel/${channelKey}`);
  await press(page, page.getByRole('button', { name: /\d+\s*members/i }));
  await scrollTo(page, '@grower40');
  // Row 40 is reached by scrolling, yet fewer than 60 of the 1,000 rows may be on the page at that
  // point.
  expect(await page.getByRole('button', { name: /^Manage @/ }).count()).toBeLessThan(60);
  expect(await page.getByText('View profile').count()).toBe(0);
  await press(page, 'Manage @grower40');
  await page.getByRole('heading', { name: 'Grower 40' }).waitFor();
  expect(await page.getByText('View profile').count()).toBe(1);
});
