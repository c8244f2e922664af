/*
 * Checks how groups of notifications turn into rows: the text they read as, which of them are not
 * shown, and where the run for the others leads. It also covers the helpers for countdowns and
 * quoted sites. groupOf gives all items of a group the same content, rowOf describes the group at
 * a fixed time, and textOf flattens the row to a string that the tables can compare.
 */
import type { NotificationGroupRecord } from '@/api/records/NotificationGroupRecord';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { NotificationActions } from '../rows/NotificationActions';
import type { Row } from '../rows/row';
import { countdown } from './channelGroups';
import { describeGroup } from './describeGroup';
import { mentionSiteOf } from './quibGroups';

const hour = 3_600_000;
/**
 * The number comes from the first letter, so equal names are the same user, and 'ada', 'bo' and
 * 'cy' are three different ones.
 */
const userOf = (username: string) => ({ zun: username.charCodeAt(0), username });
const channel = { key: 'cats', name: 'Cats' };
const quib = { hash: '0x1', text: 'gm', author: userOf('ada'), channel };

/** One preview item for each name. */
const groupOf = (type: string, content: object, names = ['ada'], total = names.length) =>
  ({
    id: `all:${type}:member`,
    type,
    isUnread: false,
    totalItemCount: total,
    previewItems: names.map(name => ({
      id: name,
      type: 'item',
      actor: name ? userOf(name) : undefined,
      content,
    })),
  }) as NotificationGroupRecord;

const rowOf = (group: NotificationGroupRecord) => describeGroup(group, 1) as Row;

/**
 * A heading may be one string or a list of strings and runs, so it is wrapped and flattened first.
 * An excerpt that depends on the time is asked for time 0, which makes a deadline at 5 hours read
 * '5h'.
 */
const textOf = ({ heading, excerpt, body }: Row) =>
  [
    [heading]
      .flat()
      .map(run => (typeof run === 'string' ? run : run.text))
      .join(''),
    typeof excerpt === 'function' ? excerpt(0) : excerpt,
    body,
  ]
    .filter(Boolean)
    .join(' | ');

const streak = (streakCount: number, metadata?: object) => ({ streak: { streakCount, channel, metadata } });
const payment = (amount: string) => ({ payment: { amount, transactionHash: '0x2' } });
const invite = { channel, role: 'member' };
const three = ['ada', 'bo', 'cy'];

// Names and total vary separately. 'nearby' with one item in a total of 4 counts 3 others, while
// 'new-quib-in-channel' counts different actors, so ada, bo, cy and bo again give 2 others despite
// a total of 9. Payment amounts are cut to cents, not rounded: 1239999 reads $1.23 and 9999 reads
// $0.00. An empty name makes an item without an actor.
test.each([
  [groupOf('quib-mention', { quib }), 'ada mentioned you in a quib | gm'],
  [groupOf('follow', {}, ['ada', 'bo']), 'ada and 1 other followed you'],
  [groupOf('nearby', { location: { description: 'Oslo' } }, ['ada'], 4), 'ada and 3 others is now in Oslo'],
  [groupOf('new-quib', { quib }, ['ada', 'ada']), 'New quibs from ada'],
  [groupOf('new-quib-in-channel', { quib }, [...three, 'bo'], 9), 'ada and 2 others quibbed in /cats'],
  [groupOf('unfollowed-quib-reply', {}, ['bo', 'bo']), "1 reply from a person you don't follow"],
  [groupOf('quib-boosted', { quib: { ...quib, channel: undefined } }), 'ada boosted your quib | gm'],
  [
    groupOf('allocated-new-invites', { allocatedInvitesCount: 1 }),
    'You have 1 free invite to share with your friends!',
  ],
  [
    groupOf('generic', { title: 'A', description: 'B', mobileOverride: { title: '', description: 'C' } }),
    'A | C',
  ],
  [groupOf('trending-channel', { channel }), 'ada launched a new channel'],
  [
    groupOf('trending-channel', { channel, followers: [userOf('bo')], numFollowers: 4 }, ['']),
    'bo and 3 others joined a new channel',
  ],
  [
    groupOf('creator-reward', { rewardCents: 1999, rewardDate: '2025-03-04T23:30:00Z' }),
    'You earned 19 USDC! | Brimlark sent you a reward for being a top quibber on Mar 4.',
  ],
  [groupOf('channel-streak', streak(0)), 'Keep your streak'],
  [groupOf('channel-streak', streak(1)), "Keep your streak | You've quibbed for 1 day in /cats."],
  [
    groupOf('channel-streak', streak(5, { expiresAtTimestamp: 5 * hour })),
    'Keep your streak in /cats (5 days) | Your streak expires in 5h.',
  ],
  [groupOf('channel-streak-update', streak(0)), 'Started streak in /cats (1 day)'],
  [groupOf('payment-received', payment('1239999'), three), 'ada sent you $1.23'],
  [groupOf('payment-received', payment('9999')), 'ada sent you $0.00'],
  [
    groupOf('channel-role-invite', invite, ['a', 'b']),
    'You are invited to become a member of /cats and /cats',
  ],
  [
    groupOf('channel-role-invite', invite, ['a'], 2),
    'You are invited to become a member of /cats and 1 other channels',
  ],
  [groupOf('channel-role-invite', invite, [], 3), 'You are invited to become a member of 3 channels'],
  [groupOf('channel-role-accept', invite, three), 'ada and 2 others are now members of /cats'],
])('text %#', (group, text) => expect(textOf(rowOf(group))).toBe(text));

// 'constructor' is among the types because a plain object inherits a property of that name, which
// a simple lookup by type would find.
test.each([
  ['an unknown type', groupOf('dao-voting', {})],
  ['a type named like a built-in property', groupOf('constructor', {})],
  ['no items', groupOf('follow', {}, [])],
  ['no list of items', { ...groupOf('follow', {}), previewItems: null as never }],
  ['no actor', groupOf('quib-reaction', { quib, reaction: { quibHash: '0x1' } }, [''])],
  ['no quib', groupOf('requib', { quib })],
  ['no channel', groupOf('new-quib-in-channel', { quib: { ...quib, channel: undefined } })],
  ['a fraction as amount', groupOf('payment-received', payment('1.5'))],
  ['no invites', groupOf('allocated-new-invites', { allocatedInvitesCount: 0 })],
])('a group with %s is not shown', (_, group) => expect(describeGroup(group, 1)).toBeUndefined());

// In a total of 2 the one other person is among the preview items, so the run opens that user. In
// a total of 5 some are not, so it opens the list of actors, which also receives the location.
test.each([
  [2, ['User', userOf('bo')]],
  [
    5,
    [
      'NotificationActorsInGroup',
      { groupId: 'all:nearby:member', type: 'nearby', locationDescription: 'Oslo' },
    ],
  ],
])('the others in a group of %i lead to them', (total, target) => {
  const others = rowOf(groupOf('nearby', { location: { description: 'Oslo' } }, ['ada', 'bo'], total))
    .heading[2];
  const push = jest.fn();
  // If the run were a plain string, nothing would be pushed and the expectation below would fail.
  if (typeof others === 'object') others.press?.action?.({ push } as unknown as NotificationActions);
  expect(push.mock.calls).toEqual([target]);
});

test('an override can hide the button of a notice', () => {
  const notice = { title: 'A', cta: { text: 'Go', target: 'https://example.com' } };
  expect(rowOf(groupOf('generic', notice)).buttons).toMatchObject([{ title: 'Go' }]);
  expect(rowOf(groupOf('generic', { ...notice, mobileOverride: { hideCta: true } })).buttons).toBeUndefined();
});

// x.com is chosen although github.com comes first, a link without a domain is passed over, and a
// quoted quib rules out a site.
test.each([
  [['github.com', 'x.com'], [], 'x'],
  [[undefined, 'github.com'], [], 'gitHub'],
  [['github.com'], [quib], undefined],
])('a quote that links to %j', (domains, quibs, site) => {
  const urls = domains.map(domain => ({ openGraph: domain && { domain } }));
  expect(mentionSiteOf({ embeds: { urls, quibs } } as QuibRecord)).toBe(site);
});

// At 8000 hours the months come to 12 * 8000 / 8766 = 10.95, which rounds to 11 and so switches to
// years.
test.each([
  [30_000, 'now'],
  [45_000, '1m'],
  [hour - 20_000, '1h'],
  [-2 * hour, '2h'],
  [600 * hour, '600h'],
  [720 * hour, '1mth'],
  [8000 * hour, '1y'],
])('a countdown of %i ms reads %s', (span, text) => expect(countdown(span)).toBe(text));
