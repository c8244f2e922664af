/*
 * Exercises the notification calls end to end: every test gets its own backend and three signed-in
 * clients, acts through API calls and reads the results back through them. The helpers boil groups
 * down to strings such as "requib 1", type and item count, so that one comparison covers order,
 * types and totals. Dot and gus act on each other, while juniper is the seeded account whose inbox
 * starts out full.
 */
import { notificationGroupTypes } from '@/api/records/NotificationGroupRecord';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

type Client = Awaited<ReturnType<typeof signedIn>>;

let backend: Awaited<ReturnType<typeof startBackend>>;
let dot: Client;
let gus: Client;
let juniper: Client;

beforeEach(async () => {
  backend = await startBackend();
  dot = await signedIn(backend.url, keyOf('dot'));
  gus = await signedIn(backend.url, keyOf('gus'));
  // Signing in without a key gives the seeded account, which the first test looks up as juniper.
  juniper = await signedIn(backend.url);
});
afterEach(() => backend.close());

const zunOf = async (username: string) => (await dot.call('getUserByUsername', { username })).result.user.zun;
const post = async (client: Client, text: string, details = {}) =>
  (await client.call('createQuib', { text, ...details })).result.quib.hash;
/**
 * The limit is high so that the seeded account's groups fit on one page; a group on a later page
 * would look as if it were missing.
 */
const groupsOf = async (client: Client, tab = 'all') =>
  (await client.call('getNotificationsForTab', { tab, limit: 100 })).result.notifications;
const summaryOf = async (client: Client, tab?: string) =>
  (await groupsOf(client, tab)).map(({ type, totalItemCount }) => `${type} ${totalItemCount}`);

test('the seeded account has a group of every type, and is on the streak that one tells of', async () => {
  const groups = await groupsOf(juniper);
  const seeded = new Set(groups.map(({ type }) => type));
  // Compares the list of missing types with an empty one, so a failure names the types that the
  // seed lacks.
  expect(notificationGroupTypes.filter(type => !seeded.has(type))).toEqual([]);

  const { streak } = (await juniper.call('getActiveChannelStreak', { zun: await zunOf('juniper') })).result;
  const update = groups.find(({ type }) => type === 'channel-streak-update');
  expect(update?.previewItems[0]?.content.streak).toEqual(streak);
  expect(streak?.metadata?.alreadyQuibbedToday).toBe(true);
});

test('reactions are grouped by quib, and leave when they are taken back or their author is muted', async () => {
  const quibHash = await post(dot, 'Hello');
  // Four likes leave two notifications: gus's second has the same key as his first, and dot's own
  // has the recipient as its actor.
  for (const client of [gus, juniper, gus, dot]) await client.call('createQuibLike', { quibHash });
  await gus.call('createRequib', { quibHash });
  expect(await summaryOf(dot)).toEqual(['requib 1', 'quib-reaction 2']);

  const groupId = `all:quib-reaction:${quibHash}`;
  const actorsFor = async (client: Client) =>
    (await client.call('getNotificationActorsInGroup', { groupId, type: 'quib-reaction' })).result.actors;
  // Newest first. Gus's repeated like came after juniper's but doesn't move him up.
  expect((await actorsFor(dot)).map(({ username }) => username)).toEqual(['juniper', 'gus']);
  // The same group id read by gus finds nothing, since groups are built from the reader's own
  // notifications.
  expect(await actorsFor(gus)).toEqual([]);

  await juniper.call('deleteQuibLike', { quibHash });
  expect(await summaryOf(dot)).toEqual(['requib 1', 'quib-reaction 1']);
  // Both groups left are gus's doing, one requib and one like, so muting him empties the list.
  await dot.call('limitVisibility', { targetZun: await zunOf('gus'), block: false });
  expect(await summaryOf(dot)).toEqual([]);
});

test('an in-app switch hides its types, and priority mode moves the minor ones to a tab of their own', async () => {
  const typesIn = async (tab: string) => (await groupsOf(juniper, tab)).map(({ type }) => type);
  await juniper.call('setUserPreferences', { preferences: { inAppLinkNearby: false } });
  expect(await typesIn('all')).not.toContain('nearby');
  await juniper.call('setUserPreferences', { preferences: { inAppLinkNearby: true } });
  expect(await typesIn('all')).toContain('nearby');

  // Marked while the old grouping is still on, and it has to carry over to the priority tab.
  // Otherwise the replies seeded less than an hour ago would still be unseen and spoil the count
  // of 1 below.
  await juniper.call('markAllNotificationsRead');
  await juniper.call('setUserPreferences', { preferences: { notificationsGrouping: 'priority' } });
  const { notificationTabsV2 = [] } = (await juniper.call('getUserAppContext')).result.context;
  expect(notificationTabsV2.map(({ id }) => id)).toEqual(['priority', 'mentions', 'channels', 'other']);
  expect(await typesIn('priority')).not.toContain('quib-reaction');
  expect(await typesIn('other')).toContain('quib-reaction');

  const quibHash = await post(juniper, 'Hello');
  await gus.call('createQuibLike', { quibHash });
  await post(gus, 'Hello', { parent: { hash: quibHash } });
  // The like went to the other tab, so of the two new notifications only the reply counts.
  expect((await juniper.call('getUnseen')).result.notificationsCount).toBe(1);
});

test('a reply that also mentions counts once, and each tab is seen on its own', async () => {
  const hash = await post(dot, 'Hello');
  await post(gus, 'Hello @dot', { parent: { hash } });
  // The capital letter checks that a mention is found whatever its case.
  await post(gus, 'Have you met @Dot?');
  await gus.call('createFollow', { targetZun: await zunOf('dot') });
  // The first quib both replies and mentions but is listed as a reply only. The later mention
  // stands first, being newer.
  expect(await summaryOf(dot, 'mentions')).toEqual(['quib-mention 1', 'quib-reply 1']);

  const counts = async () => {
    const { notificationsCount, notificationTabs = [] } = (await dot.call('getUnseen')).result;
    return [notificationsCount, notificationTabs.find(({ tab }) => tab === 'mentions')?.unseenCount];
  };
  // A reply, a mention and a follow make 3; the follow isn't part of the mentions tab, which has
  // 2.
  expect(await counts()).toEqual([3, 2]);
  await dot.call('markAllNotificationsRead');
  expect(await counts()).toEqual([0, 2]);
  await dot.call('markAllTabNotificationsSeen', { tab: 'mentions' });
  await dot.call('setLastCheckedTimestamp');
  expect(await counts()).toEqual([0, 0]);
  // Seen and read are separate. The check just recorded is less than 30 seconds old and therefore
  // ignored, and dot has no earlier one, so the group still counts as unread.
  expect((await groupsOf(dot))[0]?.isUnread).toBe(true);

  await dot.call('ingestNotificationFeedback', {
    notificationType: 'quib-mention',
    feedbackType: 'see-fewer',
  });
  await post(gus, 'Again, @dot');
  // Stays at zero because the mention was refused on arrival, not merely hidden.
  expect(await counts()).toEqual([0, 0]);
});

test('an invite lasts until it is answered, and a pin is announced only on request', async () => {
  const invite = { channelKey: 'growers', role: 'member' } as const;
  await juniper.call('inviteChannelUserToRole', { ...invite, inviteZun: await zunOf('gus') });
  // An array must match in length too, so this also proves that gus has no other group.
  expect(await groupsOf(gus)).toMatchObject([
    { id: 'all:channel-role-invite:member', previewItems: [{ id: 'growers' }] },
  ]);
  await gus.call('respondToChannelInvite', { ...invite, accept: true });
  expect((await summaryOf(juniper))[0]).toBe('channel-role-accept 1');

  const quibHash = await post(juniper, 'Seed swap on Sunday', { channelKey: 'growers' });
  await juniper.call('boostQuib', { quibHash });
  // The empty list shows two things: the answered invite is gone, and a pin without the request
  // tells nobody.
  expect(await summaryOf(gus)).toEqual([]);
  await juniper.call('boostQuib', { quibHash, notifyChannelMembers: true });
  expect(await summaryOf(gus, 'channels')).toEqual(['channel-pinned-quib 1']);
});

test('uploaded contacts are matched by e-mail until they are deleted', async () => {
  const matches = async () =>
    (await dot.call('getContactsUsers', {})).result.users.map(user => user.username);
  // Tove's capital letter must not prevent the match, dot's own address must not return dot, and
  // the last one belongs to nobody.
  const emails = ['Tove@mail.example', 'dot@mail.example', 'nobody@mail.example'];
  await dot.call('uploadContacts', { contacts: [{ contactType: 'person', emails, phoneNumbers: [] }] });
  expect(await matches()).toEqual(['tove']);
  await dot.call('deleteContacts');
  expect(await matches()).toEqual([]);
});
