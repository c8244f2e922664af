import { eventually } from '@/testing/eventually';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

type Client = Awaited<ReturnType<typeof signedIn>>;

let backend: Awaited<ReturnType<typeof startBackend>>;
let owner: Client;
let guest: Client;
let moderator: Client;
let guestZun: number;
const zunOf = async (username: string) =>
  (await owner.call('getUserByUsername', { username })).result.user.zun;

beforeAll(async () => {
  backend = await startBackend();
  owner = await signedIn(backend.url, keyOf('juniper'));
  moderator = await signedIn(backend.url, keyOf('fenna'));
  guest = await signedIn(backend.url, keyOf('otto'));
  guestZun = await zunOf('otto');
});
afterAll(() => backend.close());

const channelKey = 'growers';
const channelFor = async (client: Client, key = channelKey) =>
  (await client.call('getChannel', { key })).result.channel;

test('managing a channel needs the role for it', async () => {
  const ownerZun = await zunOf('juniper');
  const refused = await Promise.all([
    guest.call('getChannelUsersForManagement', { channelKey }),
    guest.call('getChannelBannedUsers', { channelKey }),
    guest.call('resetChannelInviteCode', { channelKey }),
    guest.call('updateChannel', { key: channelKey, name: 'Mine' }),
    guest.call('inviteChannelUserToRole', { channelKey, inviteZun: guestZun, role: 'member' }),
    guest.call('createQuib', { channelKey, text: 'Let me in', embeds: [] }),
    moderator.call('inviteChannelUserToRole', { channelKey, inviteZun: guestZun, role: 'moderator' }),
    moderator.call('updateChannel', { key: channelKey, publicQuibbing: true }),
    moderator.call('removeChannelUserFromRole', { channelKey, removeZun: ownerZun, role: 'member' }),
    moderator.call('banUserFromChannel', { channelKey, banZun: ownerZun }),
  ]);
  expect(refused.map(({ status }) => status)).toEqual(refused.map(() => 403));
  expect((await channelFor(guest)).inviteCode).toBeUndefined();
});

test('an invite grants only the role it offered; removal, ban and a new code shut a member out', async () => {
  await moderator.call('inviteChannelUserToRole', { channelKey, inviteZun: guestZun, role: 'member' });
  const respond = (role: 'member' | 'moderator') =>
    guest.call('respondToChannelInvite', { channelKey, role, accept: true });
  expect((await respond('moderator')).status).toBe(404);
  await respond('member');
  expect((await channelFor(guest)).viewerContext).toMatchObject({ isMember: true, canQuib: true });

  const { hash } = (await guest.call('createQuib', { channelKey, text: 'Hello', embeds: [] })).result.quib;
  const firstInFeed = async () =>
    (await owner.call('getFeedItems', { feedKey: channelKey, feedType: 'default' })).result.items[0];
  expect((await guest.call('boostQuib', { quibHash: hash })).status).toBe(403);
  await moderator.call('boostQuib', { quibHash: hash });
  expect(await firstInFeed()).toMatchObject({ id: hash, pinned: true });

  await moderator.call('removeChannelUserFromRole', { channelKey, removeZun: guestZun, role: 'member' });
  expect((await firstInFeed())?.id).not.toBe(hash);
  expect(
    (await owner.call('getChannelUsersForInvite', { channelKey, query: 'otto' })).result.users,
  ).toMatchObject([{ relation: 'channel-follower', channelContext: { role: 'none', restricted: true } }]);

  const oldCode = (await channelFor(owner)).inviteCode!;
  const { inviteCode } = (await owner.call('resetChannelInviteCode', { channelKey })).result;
  const join = async (code: string) =>
    (await guest.call('joinChannelViaCode', { channelKey, inviteCode: code })).errors?.[0]?.reason;
  expect(await join(oldCode)).toBe('invalid_invite_code');
  await owner.call('banUserFromChannel', { channelKey, banZun: guestZun });
  expect(await join(inviteCode)).toBe('banned_from_channel');
  await owner.call('unbanUserFromChannel', { channelKey, unbanZun: guestZun });
  expect(await join(inviteCode)).toBeUndefined();
  expect((await firstInFeed())?.id).toBe(hash);
});

test('a channel is paid for once, and a refused one not at all', async () => {
  const { zintsBalance, zintsCostPerYear: zintsCost } = (await owner.call('getChannelCreationInfo')).result;
  const create = async (client: Client, key: string, idempotencyKey: string, cost = zintsCost) =>
    (await client.call('createChannel', { key, zintsCost: cost, idempotencyKey })).errors?.[0]?.reason;
  expect(await create(owner, 'ferns', 'a')).toBeUndefined();
  expect(await create(owner, 'ferns', 'a')).toBeUndefined();
  expect(await create(owner, 'ferns', 'b')).toBe('channel_key_taken');
  expect(await create(owner, 'home', 'c')).toBe('channel_key_taken');
  expect(await create(owner, '-ferns', 'd')).toBe('invalid_channel_key');
  expect(await create(owner, 'moss', 'e', 1)).toBe('price_changed');
  expect(await create(guest, 'moss', 'f')).toBe('insufficient_zints');
  expect((await owner.call('getChannelCreationInfo')).result.zintsBalance).toBe(zintsBalance - zintsCost);
  expect((await owner.call('getUserAppContext')).result.context.adminForChannelKeys).toContain('ferns');
});

test('a channel that was opened reports new quibs, even if it is not followed', async () => {
  const hasNews = async () =>
    (await owner.call('getUnseen')).result.channelFeeds.find(feed => feed.channelKey === 'blank')
      ?.hasNewItems;
  await owner.call('getFeedItems', { feedKey: 'blank', feedType: 'default', updateState: true });
  expect(await hasNews()).toBe(false);

  const openedBy = Date.now();
  await eventually(async () => expect(Date.now()).toBeGreaterThan(openedBy));
  await guest.call('createQuib', { text: 'Anyone here?', channelKey: 'blank' });
  expect(await hasNews()).toBe(true);
});
