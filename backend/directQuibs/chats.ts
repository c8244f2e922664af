/*
 * Describes the seeded conversations as plain data, with usernames in place of person records and
 * ages in hours in place of dates. `talk` builds the one-to-one chats as pairs of a username and a
 * chat, giving texts 0, 2, 4 to the other person and 1, 3, 5 to the first account; `request` and
 * `archived` are shortcuts on top of it. Groups are written out in full, because their lines have
 * more than two authors and follow no fixed turn.
 */
import type { Group, Member } from './state';

/** A username and what they wrote. */
export type Line = [by: string, text: string];

/**
 * Shared by one-to-one and group chats. `own` overrides fields of the first account's membership
 * only, such as `isPinned` for tove or `access` for the allotment group; nobody else's can be set
 * here.
 */
export type Chat = {
  /** When the last line was written. */
  hoursAgo: number;
  /**
   * In the order they were written, so the newest comes last and `unread` counts back from the
   * end. In 'Sunday boots', 3 unread of 4 lines leaves just the first account's own opening line
   * as read. The one-to-one chats with `unread` have an odd number of texts, so that the last one
   * is from the other person.
   */
  lines: Line[];
  /** How many of the last lines the first account hasn't read. */
  unread?: number;
  /** The first account's place in the conversation. */
  own?: Partial<Member>;
};

/**
 * A group must have a name, while its description, link and invitation setting may be left out.
 * People are given by username, and in the groups below nobody stands in two of the lists.
 */
type GroupChat = Chat &
  Pick<Group, 'name'> &
  Partial<Pick<Group, 'description' | 'invite' | 'expiredCodes' | 'membersCanInvite'>> & {
    /**
     * A bare file name, such as 'channel-walks.jpg', not a URL.
     */
    photo?: string;
    /** The first one is the host. */
    admins: string[];
    /**
     * Everyone in the group who isn't an admin. The first account is listed here like the others,
     * even in 'Quiz night', where `own` turns its place into an invitation.
     */
    members: string[];
    /**
     * People who were in the group and no longer are, such as marsh in 'Sunday boots'.
     */
    removed?: string[];
    /**
     * People whose invitation is still open. The first account's own invitation is set through
     * `own` instead.
     */
    invited?: string[];
  };

const me = 'juniper';

/** A conversation whose lines alternate, starting with the other person. */
const talk = (other: string, hoursAgo: number, texts: string[], rest: Partial<Chat> = {}): [string, Chat] => [
  other,
  { hoursAgo, lines: texts.map((text, index) => [index % 2 ? me : other, text]), ...rest },
];

/**
 * One unread line from somebody in the request category. For example, yuma's becomes `hoursAgo:
 * 26`, a single line, `unread: 1` and `own` with the tag 'new-user'; without a tag the field is
 * undefined.
 */
const request = (other: string, hoursAgo: number, text: string, tag?: Member['tag']) =>
  talk(other, hoursAgo, [text], { unread: 1, own: { category: 'request', tag } });

/**
 * `talk` copies only the outer fields, so the chats that use this share one `own` object, which
 * therefore mustn't be modified in place.
 */
const archived: Partial<Chat> = { own: { category: 'archived' } };

/** The first account's one-to-one conversations. */
export const pairChats = [
  talk(
    'pilar',
    0.4,
    [
      'Did the starter survive the trip?',
      'Sulking, but alive.',
      'Feed it rye tonight, and come for beans on Saturday. Six of us so far.',
    ],
    { unread: 1 },
  ),
  talk('tove', 3, ['She floats!', 'All of her?', 'Most of her. Launch party when the rest does.'], {
    own: { isPinned: true },
  }),
  talk('kaveh', 1.5, [
    'Do you still have the 1974 survey sheet?',
    'Framed, in the hall. Come and measure it.',
  ]),
  talk(
    'inez',
    6,
    ['Thursday, 6:45, the bridge. No excuses.', 'It is meant to sleet.', 'That is an excuse.'],
    { unread: 1 },
  ),
  talk('bram', 20, ['Your stool is glued up. Oil or soap finish?', 'Soap, please. And no hurry.']),
  talk('sunniva', 27, [
    'The ridge print came out darker than I wanted.',
    'Darker is how I remember it.',
    'Then it is yours.',
  ]),
  talk('marsh', 31, ['Eleven minutes at the post office. I have a diagram.'], {
    unread: 1,
    own: { isMuted: true },
  }),
  talk('okon', 50, ['Found the hum. It was the lamp.', 'It is always the lamp.']),
  talk('amaru', 55, ['I have too many tomato seedlings again.', 'I can take four.', 'You are getting nine.']),
  talk('fenna', 75, ['Thanks for the route. The stile is gone, by the way.', 'Will mark it, thank you!']),
  talk('teodor', 99, ['Night train is booked. Top bunk.'], { own: { isMarkedUnread: true } }),
  talk('zella', 120, ['The book you asked for is in. I hid it behind the desk.', 'You are a saint.']),
  talk('hal', 150, ['Is the towpath dry yet?', 'As far as the second lock.', 'Good enough.']),
  talk('rasha', 170, ['Clear skies on Friday, bring a flask.', 'And a second pair of socks.']),
  talk('esko', 200, ['Waxwings behind the station, about forty.', 'On my way.']),
  talk('priyam', 230, ['Seven across is not a real word.', 'It is in Scotland.']),
  talk('lucho', 260, ['Your bike is ready. It needed less than you feared.']),
  talk('wend', 300, ['Can I borrow the big pot?', 'It has been at yours since March.']),
  talk('ilse', 400, ['The tickets are in your coat pocket.', 'Found them!'], archived),
  talk('tam', 520, ['Is the desk still for sale?', 'Sorry, it went yesterday.'], archived),
  request('corvin', 2, 'Hello! Which map did you use for the coast walk?'),
  request('quill', 9, 'I edit a small walking zine. Would you write 300 words for us?'),
  request('sprocket', 14, 'Your weekly summary is ready: 3 walks, 41 km.', 'automated'),
  request('yuma', 26, 'New here. Any channels you would recommend?', 'new-user'),
  request('reynard', 40, 'Congratulations, you have been selected.', 'automated'),
  request('ebb', 60, 'Hi, I think we met on the ferry.', 'new-user'),
  request('nim', 90, 'Could I use your footpath photo on a parish leaflet?'),
  request('otto', 130, 'What flour do you feed it?'),
  request('odell', 180, 'Your lost glove is on the gatepost at the ford.'),
  request('moss', 240, 'Is the Sunday group open to slow walkers?'),
  request('basil', 330, 'I have a box of old timetables, if you want them.'),
];

/**
 * Each group shows the first account in a different position: host with an expired link, a removed
 * member and open invitations; member of a group whose link asks for a follow; reader without the
 * right to write; invited but not yet in; and, in 'Night owls', absent, so that there is a group
 * with a link still to be joined.
 */
export const groupChats: GroupChat[] = [
  {
    name: 'Sunday boots',
    description: 'Routes, lifts, who brings the good thermos',
    photo: 'channel-walks.jpg',
    invite: { code: 'sunday-boots' },
    expiredCodes: ['last-summer'],
    admins: [me, 'fenna'],
    members: ['kaveh', 'sunniva', 'hal', 'esko'],
    removed: ['marsh'],
    invited: ['corvin', 'quill'],
    hoursAgo: 0.9,
    unread: 3,
    lines: [
      [me, 'Ridge or river this week?'],
      ['hal', 'River. My knees have voted.'],
      ['fenna', 'The 9:12 gets us to the ford by ten.'],
      ['kaveh', '@juniper can you bring the paper map? Mine has dissolved.'],
    ],
  },
  {
    name: 'Bean club',
    description: 'Soak first, ask later',
    photo: 'channel-kitchen.jpg',
    invite: { code: 'bean-club', criteria: { followers: 'follows' } },
    membersCanInvite: true,
    admins: ['pilar'],
    members: [me, 'amaru', 'wend', 'bram'],
    hoursAgo: 8,
    lines: [
      ['wend', 'Salt before or after?'],
      ['pilar', 'Before. I will not be taking questions.'],
      [me, 'Bringing bread on Saturday.'],
    ],
  },
  {
    name: 'Allotment notices',
    admins: ['amaru'],
    members: [me, 'bram', 'zella', 'lucho', 'rasha', 'teodor'],
    own: { access: 'read' },
    hoursAgo: 45,
    lines: [['amaru', 'The water is off until March. The gate code has not changed.']],
  },
  {
    name: 'Quiz night',
    admins: ['priyam'],
    members: [me, 'okon', 'zella'],
    own: { status: 'invited', category: 'request' },
    hoursAgo: 5,
    unread: 1,
    lines: [['priyam', 'We need somebody who knows rivers.']],
  },
  {
    name: 'Night owls',
    photo: 'channel-night-sky.jpg',
    invite: { code: 'night-owls' },
    admins: ['rasha'],
    members: ['esko', 'okon'],
    hoursAgo: 12,
    lines: [['rasha', 'Meteors peak at two. Who is up?']],
  },
];

/** Repeated to fill the long conversation. */
export const smallTalk = [
  'Morning. Frost on the inside of the window again.',
  'Did you get out today?',
  'Only as far as the bakery.',
  'That counts.',
  'The 8:40 was cancelled, so I walked to the next station and beat the 9:10 there.',
  'Of course you did.',
  'Lunch?',
  'Give me twenty minutes.',
  'I finished the book. We need to talk about the ending.',
  'No spoilers, I have forty pages left!',
  '👍',
];
