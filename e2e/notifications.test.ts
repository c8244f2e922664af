/*
 * Follows notifications from the event that causes them to the badge, the row and the screen
 * behind it, including failed requests and malformed groups. Some tests create real likes, replies
 * and invites through `app.call` and `app.post`. Others use `showOnly`, which picks seeded groups
 * and serves them as a fixed page. `setRules` replaces the earlier rules, so a test that wants to
 * keep that page has to pass its rule along again.
 */
import type { Page } from 'playwright-core';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import { button, eventually, holdRequests, press, scrollTo, see, seeNo } from './steps';

/**
 * `exact` applies to names given as text: "Notifications" then matches only the tab without a
 * count, not "Notifications, 1 new". The default pattern accepts both.
 */
const bottomTab = (page: Page, name: string | RegExp = /^Notifications/) =>
  page.getByRole('tab', { name, exact: true });

const openNotifications = async (app: App, as = 'juniper') => {
  const page = await app.open('/', { as });
  await press(page, bottomTab(page));
  return page;
};

const zunOf = async (app: App, username: string) =>
  (await app.call(username, 'getUserByUsername', { username })).result.user.zun;

/** Near the corner, where a row has no links of its own. */
const tapRow = async (page: Page, type: string) => {
  const row = page.getByTestId(`notification-${type}`).filter({ visible: true }).first();
  await press(page, row.locator('> div').first());
};

const goBack = (page: Page) => press(page, 'Back');

/** Serves the seeded groups of some types as the only page. */
const showOnly = async (app: App, types: string[], others: unknown[] = []) => {
  // The real groups are fetched before the rule is set, since the rule answers this same
  // operation.
  const { result } = await app.call('juniper', 'getNotificationsForTab', { tab: 'all', limit: 100 });
  const notifications = [
    ...others,
    ...types.map(type => result.notifications.find(group => group.type === type)),
  ];
  // Returned to the caller, who can combine it with further rules without losing the page.
  const rule = { operation: 'GET /v1/notifications-for-tab', body: { result: { notifications } } };
  await app.setRules([rule]);
  return rule;
};

test('a like from a second browser raises the badge and appears as a row', async () => {
  const app = await startApp();
  const { hash } = await app.post('dot', 'My first quib');
  const page = await openNotifications(app, 'dot');
  await see(page, 'No notifications yet.');
  // Leaves the tab, so that the coming like is counted as new instead of being read at once.
  await press(page, bottomTab(page, 'Home'));

  // The first ten characters are `0x` and eight digits of the hash, enough for the link to find
  // the quib.
  const other = await app.open(`/dot/${hash.slice(0, 10)}`, { as: 'pilar' });
  await press(other, other.getByRole('button', { name: /^Like/ }).last());
  await press(page, bottomTab(page, 'Notifications, 1 new'));
  await see(page, 'pilar liked your quib');
  // The name without a count shows that opening the tab has cleared the badge.
  await bottomTab(page, 'Notifications').waitFor();
  expect(await accessibilityViolations(page)).toEqual([]);

  // Two likes and the reply below make three new notifications. With pilar's earlier like the quib
  // has three likers, so the row names one and links to "2 others".
  for (const username of ['tove', 'gus']) await app.call(username, 'createQuibLike', { quibHash: hash });
  await app.post('gus', 'Welcome!', { parent: { hash } });
  await press(page, bottomTab(page, 'Notifications, 3 new'));
  await press(page, page.getByRole('link', { name: '2 others' }));
  await see(page, 'Liked By');
  await see(page, '@tove');
  await goBack(page);

  await press(page, page.getByRole('tab', { name: 'Mentions, new' }));
  await page.getByRole('tab', { name: 'Mentions', exact: true }).waitFor();
});

test('role invites are answered once, in their row or their list, which leaves only when it has focus', async () => {
  const app = await startApp();
  const inviteZun = await zunOf(app, 'dot');
  const invite = async (channelKey: string, role: 'member' | 'moderator') => {
    const { result } = await app.call('dot', 'getChannelDetails', { key: channelKey });
    // The invite is sent in the name of the channel's lead, who is looked up first because the
    // channels needn't share one.
    await app.call(result.details.lead?.username ?? '', 'inviteChannelUserToRole', {
      channelKey,
      inviteZun,
      role,
    });
  };
  for (const channelKey of ['back-room', 'digest', 'blank']) await invite(channelKey, 'member');
  await invite('cats', 'moderator');
  const page = await openNotifications(app, 'dot');

  // Fails a single time, so the second press goes through without the rules being changed.
  await app.setRules([{ operation: 'PATCH /v1/manage-channel-users', status: 400, times: 1 }]);
  await press(page, 'Accept /cats');
  await see(page, 'Failed, try again.');
  // Holds the answer to make the time in between visible: while accepting is under way, declining
  // must be disabled, or one invite could get two answers.
  const release = await holdRequests(page, '/v1/manage-channel-users');
  await press(page, 'Accept /cats');
  await eventually(async () => expect(await button(page, 'Decline /cats').isDisabled()).toBe(true));
  release();
  await see(page, 'You are now a moderator of Cats');
  await seeNo(page, 'You are invited to become a moderator');

  await tapRow(page, 'channel-role-invite');
  await see(page, 'Member Invites');
  // An invite that was already answered elsewhere leaves too, although the backend refuses the response.
  await app.call('dot', 'respondToChannelInvite', { channelKey: 'back-room', role: 'member', accept: false });
  // The oldest invite is not among the group's preview items.
  for (const key of ['back-room', 'blank']) {
    await press(page, `Decline /${key}`);
    await button(page, `Decline /${key}`).waitFor({ state: 'detached' });
  }
  // The last invite is answered on the channel's own screen while the list lies beneath it.
  await press(page, page.getByText('/digest', { exact: true }).filter({ visible: true }));
  await press(page, 'Join channel');
  // Makes sure that the list has noticed the answer before going back to it.
  await eventually(async () => expect(await page.getByText('Accept', { exact: true }).count()).toBe(0));
  // One press is enough to reach the notifications: the list, now empty, leaves by itself as soon
  // as it has focus again.
  await goBack(page);
  await see(page, 'No notifications yet.');
  await button(page, 'Notification settings').waitFor();
});

test('the tabs, one of them, and a later page can each be loaded again', async () => {
  const app = await startApp();
  // Without this context no tab can be shown, so the retry has to bring back the whole screen.
  await app.setRules([{ operation: 'GET /v2/user-app-context', status: 400 }]);
  const page = await openNotifications(app);
  await button(page, 'Try again').waitFor();
  await app.setRules([]);
  await press(page, 'Try again');
  await see(page, 'liked your quib');
  // Set after the first page of "All" has loaded. A tab not opened before fails as a whole, while
  // "All" keeps its rows and fails only at its next page.
  await app.setRules([{ operation: 'GET /v1/notifications-for-tab', status: 400 }]);
  await press(page, page.getByRole('tab', { name: 'Channels' }));
  await button(page, 'Try again').waitFor();
  await press(page, page.getByRole('tab', { name: /^All/ }).last());
  await scrollTo(page, 'Unstable connection');
  await app.setRules([]);
  await press(page, 'Retry');
  await scrollTo(page, 'Find other Vellomires nearby');
});

test('rows lead where they say, and malformed groups cost only their own row', async () => {
  const app = await startApp();
  // The title is an object where text is expected, which would break a row that renders it
  // directly.
  const item = { id: '1', type: 'generic', content: { title: { not: 'text' } } };
  const broken = ['follow', 'quib-reply', 'unknown', 'generic'].map(type => ({
    id: type,
    type,
    previewItems: [item],
  }));
  const targets = {
    'new-quib': 'Quibs',
    follow: 'Followed By',
    'allocated-new-invites': /^Invite/,
  };
  // The null and the four broken groups come first, so the sound rows can be reached only if the
  // list survives them.
  await showOnly(app, Object.keys(targets), [null, ...broken]);
  const page = await openNotifications(app);
  for (const [type, title] of Object.entries(targets)) {
    await tapRow(page, type);
    await page.getByRole('heading', { name: title }).first().waitFor();
    await goBack(page);
  }
});

test('"See less often", "Join" and the wave say when they fail', async () => {
  const app = await startApp();
  const onlyPage = await showOnly(app, ['dormant-user-new-quib', 'channel-suggestion', 'invitee-signed-up']);
  const page = await openNotifications(app);
  await see(page, 'just joined');
  // Passes the fixed page along each time, because setting the failing rule alone would bring back
  // the backend's full list. The failure is used up by one request.
  const failNext = (operation: string) => app.setRules([onlyPage, { operation, status: 400, times: 1 }]);

  await press(page, 'More notification actions');
  await failNext('POST /v2/notification-feedback');
  await press(page, 'See less often');
  await see(page, 'Failed, please try again');

  await failNext('PUT /v2/feed-follows');
  await press(page, 'Join');
  await see(page, 'Unable to follow feed');

  // Tapping this row sends a wave. When that fails, the conversation still opens with its text
  // box, but without a wave that was never delivered.
  await failNext('PUT /v2/direct-quib-send');
  await tapRow(page, 'invitee-signed-up');
  await see(page, 'Failed to send direct quib');
  await page.getByRole('textbox').last().waitFor();
  await seeNo(page, 'No conversation found.');
  await seeNo(page, /^👋$/);

  await goBack(page);
  await press(page, bottomTab(page));
  // The second tap tries again and succeeds. Two requests in total show that each tap sent exactly
  // one, with no silent retry in between.
  await tapRow(page, 'invitee-signed-up');
  await see(page, /^👋/);
  expect(await app.requests('PUT /v2/direct-quib-send')).toHaveLength(2);
});

test('the location switch asks for a new location once the device is far from the last one', async () => {
  const app = await startApp();
  await showOnly(app, ['set-location']);
  const page = await openNotifications(app);
  // Granted beforehand, so the browser has no permission question of its own to hold up the press.
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation({ latitude: 0.5, longitude: 0 });
  await press(page, 'Set location');
  const name = 'Enable location prompts';
  await press(page, page.getByRole('switch', { name }));
  await page.getByRole('switch', { name, checked: true }).waitFor();
  // More than 38 degrees of latitude away from the saved place, which is over 4,000 kilometres and
  // so clearly a different city.
  await page.context().setGeolocation({ latitude: 38.7, longitude: -9.1 });
  await see(page, 'In a new city?');
});
