/*
 * Fills the seeded account's inbox with sample groups. Four functions describe groups as short
 * tuples, from shared lookups of people, channels and quibs, and addGroup turns each tuple into
 * stored notifications dated back from now. The descriptions aren't free of side effects: they
 * also add quibs, a tip and channel invites to the state. People, channels and quibs must be
 * seeded before this runs, because the lookups search what is already there.
 */
import type { NotificationGroupType } from '@/api/records/NotificationGroupRecord';
import { allChannels } from '../channels/state';
import { streakRecord } from '../channels/streaks';
import type { Context } from '../core/backend';
import { seeded, sha1 } from '../core/seeding';
import type { State } from '../core/state';
import { findMiniApp } from '../miniApps/apps';
import { frameRecord } from '../miniApps/records';
import { addQuib, allQuibs, isLive, type Quib } from '../quibs/state';
import { seededUsername } from '../users/people';
import { userRecord } from '../users/records';
import { seededPerson } from '../users/seed';
import { type Person, peopleOf, personOf } from '../users/state';
import { webOrigin } from '../webOrigin';
import { everyTab } from './groups';
import { reactionTo } from './notify';
import { addNotification, inboxOf, type Notification } from './state';

const hour = 3_600_000;

/**
 * Partial, because addGroup supplies the type, the group key, the id and the time that an item
 * leaves out.
 */
type Item = Partial<Notification>;

/** A group: how many hours ago it last grew, its type, and its notifications, newest first. */
type Seed = [hoursAgo: number, type: NotificationGroupType, items?: Item[]];

/**
 * The list of quibs is taken once, newest first. Quibs that the seeds add afterwards aren't found
 * by quib or latest, and if two begin with the same words, the newer one is returned.
 */
const lookupsFor = (state: State, now: number) => {
  const viewer = seededPerson(state, seededUsername);
  const quibs = [...allQuibs(state).values()].filter(isLive).sort((a, b) => b.timestamp - a.timestamp);
  const person = (username: string) => seededPerson(state, username);
  return {
    state,
    now,
    viewer,
    person,
    by: (...usernames: string[]): Item[] => usernames.map(username => ({ actor: person(username) })),
    channel: (key: string) => seeded(allChannels(state).get(key), key),
    quib: (start: string) =>
      seeded(
        quibs.find(({ text }) => text.startsWith(start)),
        start,
      ),
    /** Other people's newest top-level quibs. */
    latest: (count: number, isWanted: (quib: Quib) => boolean) =>
      quibs
        .filter(quib => !quib.parent && quib.author !== viewer && isWanted(quib))
        .slice(0, count)
        .map(written),
  };
};

type Lookups = ReturnType<typeof lookupsFor>;

/**
 * Uses the hash as id, as notifyOfQuib does. The lookups refer to this constant before its
 * declaration, which works because latest is only called once the module has loaded.
 */
const written = (quib: Quib): Item => ({ id: quib.hash, actor: quib.author, quib });

const quibSeeds = ({ state, now, viewer, person, by, quib, latest }: Lookups): Seed[] => {
  // Built with reactionTo, so these behave like real likes: they end when the like is taken back.
  // Their group key is the quib's hash, which replaces the seed key in addGroup, so a later like
  // joins the same group.
  const likesOf = (liked: Quib) =>
    peopleOf(state, liked.likedBy).map(actor => reactionTo(liked, 'quib-reaction', actor));
  // The hash comes from the text, so it is the same at every start. Two posts with identical text
  // would share a hash.
  const post = (hoursAgo: number, username: string, text: string, quotes?: Quib[]) =>
    addQuib(state, {
      hash: `0x${sha1(text)}`,
      author: person(username),
      text,
      timestamp: now - hoursAgo * hour,
      quotes,
    });

  // Found by their opening words, so rewording one of these quibs in its own seed means changing
  // the text here too.
  const footpath = quib('A year of the same footpath');
  const marmalade = quib('Marmalade season');
  const sandwich = quib('Serious question: what is the best sandwich');
  const walkingGroup = quib('We have a group for planning Sunday walks');
  const quote = post(50, 'basil', 'Went once. Came home with a blister and four new friends.', [
    walkingGroup,
  ]);
  const mention = post(60, 'odell', 'The footbridge is open again. @juniper, your long way round is safe.');
  // The tip has to be on the quib itself, because the quib-tip notification below holds only while
  // the quib's tips include ilse.
  marmalade.tips.set(person('ilse').zun, 50);
  const about = (subject: Quib, items: Item[]) => items.map(item => ({ ...item, quib: subject }));

  // The hours double as group key, so two groups of one type need different hours, as the three
  // quib-reply entries have. The order of the entries carries no meaning: the follows of 8 hours
  // ago come last.
  return [
    [0.2, 'quib-reaction', likesOf(footpath)],
    [0.5, 'quib-reply', [written(quib('The third one. You have been practising'))]],
    [0.7, 'quib-reply', [written(quib('Half strong white'))]],
    [2, 'quib-reply', [written(quib('In. I bring the good thermos'))]],
    [3, 'new-quib-in-channel', latest(8, ({ channel }) => channel?.key === 'kitchen')],
    [
      4,
      'new-quib',
      latest(20, ({ author }) => ['tove', 'marsh', 'pilar', 'okon'].includes(author.username ?? '')),
    ],
    [5, 'trending-quib', [footpath, sandwich].map(trending => ({ quib: trending }))],
    [6, 'quib-reaction', likesOf(sandwich)],
    [7, 'channel-pinned-quib', [written(quib('Vote for Sunday'))]],
    [9, 'requib', about(sandwich, by('tove', 'hal'))],
    [10, 'unfollowed-quib-reply', [written(quib('the one you drop')), written(quib('Cheese and pickle'))]],
    [11, 'quib-boosted', about(sandwich, by('fenna'))],
    [26, 'quib-tip', [reactionTo(marmalade, 'quib-tip', person('ilse'))]],
    [27, 'channel-warning', [{ quib: marmalade }]],
    [30, 'dormant-user-new-quib', latest(1, ({ author }) => author === person('wend'))],
    [40, 'channel-pinned-quib', latest(3, ({ channel }) => channel?.key === 'books')],
    [50, 'quib-quote', [written(quote)]],
    [60, 'quib-mention', [written(mention)]],
    [8, 'follow', peopleOf(state, viewer.followers).map(actor => ({ actor }))],
  ];
};

const channelSeeds = ({ state, now, viewer, by, channel }: Lookups): Seed[] => {
  // The content shows at most six followers that the viewer knows, while listed keeps them all.
  // With nine known, there are six records, a numFollowers of 9 and nine people in the list of
  // actors. Who is known is settled at seeding; their records are built at each read.
  const launch = (key: string): Item[] => {
    const launched = channel(key);
    const known = peopleOf(state, launched.followers).filter(({ zun }) => viewer.follows.has(zun));
    const content = () => ({
      followers: known.slice(0, 6).map(follower => userRecord(state, follower, viewer)),
      numFollowers: known.length,
    });
    return [{ actor: personOf(state, launched.leadZun), channel: launched, content, listed: known }];
  };
  const growers = channel('growers');
  const walks = channel('walks');
  // The viewer must already be on a streak at this point, since both streak groups below are made
  // from it.
  const streak = seeded(streakRecord(state, viewer), 'a streak');
  // Invites are recorded on the channels, not added to the inbox here. They date from 70, 71 and
  // 72 hours ago, and three of them is one more than the preview of an invite group shows.
  for (const [index, key] of ['night-sky', 'bikes', 'puzzles'].entries()) {
    const inviter = personOf(state, channel(key).leadZun);
    channel(key).invites.set(viewer.zun, { role: 'member', inviter, timestamp: now - (70 + index) * hour });
  }
  // The older streak notification shows one less than the current count, so a streak of 5 was
  // announced earlier as 4.
  return [
    [1.6, 'channel-streak-update', [{ content: { streak } }]],
    [4, 'channel-streak', [{ content: { streak: { ...streak, streakCount: streak.streakCount - 1 } } }]],
    [14, 'channel-follow', peopleOf(state, growers.followers).map(actor => ({ actor, channel: growers }))],
    [
      20,
      'channel-role-accept',
      by('pilar', 'tove').map(item => ({ ...item, channel: growers, content: { role: 'member' } })),
    ],
    [36, 'channel-launch', launch('cats')],
    [44, 'trending-channel', launch('birds')],
    [
      52,
      'can-boost',
      [{ content: { channelKey: walks.key, channelName: walks.name, channelImageUrl: walks.imageUrl } }],
    ],
    [
      66,
      'channel-suggestion',
      [
        {
          id: 'maps',
          content: {
            title: 'You might like /maps',
            description: 'People you walk with quib there most days.',
          },
        },
      ],
    ],
    [200, 'channel-streak-ended'],
  ];
};

const miniAppSeeds = ({ state, viewer }: Lookups): Seed[] => {
  // Called from within content functions, so the frame is looked up anew at each read. The slug
  // gets its domain here: tidepool becomes tidepool.example.
  const frameOf = (slug: string) => frameRecord(state, seeded(findMiniApp(`${slug}.example`), slug), viewer);
  // The content is rebuilt at each read, but its notificationId comes from the title and stays the
  // same. Two notices therefore need different titles.
  const notice = (slug: string, title: string, body: string): Item => ({
    content: () => ({
      frame: frameOf(slug),
      notificationId: sha1(title),
      title,
      body,
      targetUrl: frameOf(slug).homeUrl,
    }),
  });
  // Three notices of one app share a group, to show one with several items. They are dated 22,
  // 22.5 and 23 hours ago.
  return [
    [1.5, 'frame-generic', [notice('tidepool', 'Low tide', 'Three new creatures are waiting in your pool.')]],
    [
      22,
      'frame-generic',
      [
        notice('crossings', 'Today’s clues are up', 'One of them is about bicycles.'),
        notice('crossings', 'A week without a miss', 'Seven puzzles solved in a row.'),
        notice('crossings', 'Priyam beat your time', 'By four seconds.'),
      ],
    ],
    [46, 'featured-frame', [{ content: () => ({ frame: frameOf('pantry') }) }]],
  ];
};

/**
 * Shared by two accounts: an old boost for the seeded one and a running one for pilar.
 */
const boost = { title: 'Your quibs are boosted', body: 'For a day, more people will see what you write.' };

const accountSeeds = ({ now, person, by, viewer }: Lookups): Seed[] => {
  // One SHA-1 gives 40 hex digits; 24 digits of a second one bring it to the 64 of a transaction
  // hash.
  const txHash = `0x${sha1('payment')}${sha1('reward').slice(0, 24)}`;
  const wallet = {
    title: 'Your wallet is ready',
    description: 'Send, swap and collect without leaving the app.',
  };
  const bookmarks = {
    title: 'Keep quibs for later',
    description: 'Bookmarks are private, and follow you to all your devices.',
    cta: { text: 'See your bookmarks', target: `${webOrigin}/~/bookmarks` },
  };
  const location = { description: viewer.location?.description ?? 'Lisbon, Portugal' };
  // Entries without a third element carry no content; addGroup makes a single bare notification of
  // each.
  return [
    [
      16,
      'payment-received',
      [{ actor: person('tove'), content: { payment: { amount: '12500000', transactionHash: txHash } } }],
    ],
    [18, 'nearby', by('okon', 'zella', 'rasha').map(item => ({ ...item, content: { location } }))],
    [
      55,
      'creator-reward',
      [{ content: { rewardCents: 2500, rewardDate: now - 72 * hour, txChainId: 8453, txHash } }],
    ],
    [74, 'invitee-signed-up', by('nim')],
    [80, 'allocated-new-invites', [{ content: { allocatedInvitesCount: 3 } }]],
    [90, 'active-badge', [{ content: { badgeAction: 'received' } }]],
    [100, 'report-action', [{ content: { reportQuibReason: 'spam' } }]],
    [110, 'generic', [{ id: 'brimlark-wallet', content: wallet }]],
    [120, 'user-boost', [{ content: boost }]],
    [130, 'generic', [{ content: bookmarks }]],
    [140, 'connect-account'],
    [150, 'verify'],
    [160, 'spammy-replies'],
    [220, 'set-location'],
  ];
};

/**
 * A group without items still needs one notification to exist, hence the default of one empty
 * item.
 */
const addGroup = ({ state, now }: Lookups, to: Person, [hoursAgo, type, items = [{}]]: Seed) => {
  for (const [index, item] of items.entries()) {
    // Each further item is half an hour older, which keeps the items newest first. Rounding
    // removes the fractions of a millisecond that hours such as 0.2 may leave.
    const timestamp = Math.round(now - (hoursAgo + index / 2) * hour);
    // The item is spread last, so an id or group key of its own replaces the index and the seed
    // key.
    addNotification(state, to, { type, groupKey: `seed-${hoursAgo}`, id: String(index), timestamp, ...item });
  }
};

/** The seeded account gets a group of every type, and last looked an hour ago. */
export const seedNotifications = ({ state, now }: Context & { now: number }) => {
  // One set of lookups serves all four functions, so they share the same now and the same list of
  // quibs.
  const lookups = lookupsFor(state, now);
  const { viewer, person } = lookups;
  for (const seed of [quibSeeds, channelSeeds, miniAppSeeds, accountSeeds].flatMap(seeds => seeds(lookups)))
    addGroup(lookups, viewer, seed);
  const inbox = inboxOf(state, viewer);
  // Well past the 30 seconds that groupRecord waits, so it takes effect at once: groups from the
  // last hour are unread and older ones read.
  inbox.checkedAt.push(now - hour);
  // Covers every tab, not only those of the current grouping, so that switching the grouping
  // doesn't make the old groups unseen again.
  for (const tab of everyTab) inbox.seenAt.set(tab.id, now - hour);

  // A running boost puts a banner on the home feed, so it goes to the friend's account.
  addGroup(lookups, person('pilar'), [2, 'user-boost', [{ content: boost }]]);
};
