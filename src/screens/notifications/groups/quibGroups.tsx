/*
 * Describes the groups about quibs. Mentions, replies and quotes come in two shapes: when the
 * first preview item has the group's own type, the whole quib is drawn by `FullQuibRow`; otherwise
 * `aboutQuib` makes a row of actors, predicate and excerpt. The entries for new quibs share
 * `newQuibs`, which differs from `actorHeading` in counting distinct people among the preview
 * items instead of using the group's total. Data that a row can't do without goes through `need`,
 * so its absence drops the group.
 */
import type { NotificationGroupRecord } from '@/api/records/NotificationGroupRecord';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Zint } from '@/components/glyphs/Zint';
import { gitHubDomain, xDomains } from '@/settings';
import { formatNumber } from '@/utilities/numbers';
import { FlameFillIcon, ionicon, octicon } from '../rows/icons';
import { FullQuibRow, type MentionSite } from '../rows/quibRows';
import type { RowIcon, Run } from '../rows/row';
import {
  actorHeading,
  actorsOf,
  type Describers,
  link,
  need,
  openChannel,
  openItems,
  openQuib,
  plural,
  type Reading,
  userLink,
} from './reading';

/** Somebody did something to a quib, whose text is quoted. */
const aboutQuib = (group: NotificationGroupRecord, icon: RowIcon, predicate: string, quib?: QuibRecord) => ({
  icon,
  ...actorHeading(group, [predicate]),
  excerpt: need(quib).text,
  tap: openQuib(need(quib?.hash)),
});

/**
 * With no preview items this is false, as undefined equals no type, and the caller falls back to
 * `aboutQuib`.
 */
const isWholeQuib = ({ type, previewItems }: NotificationGroupRecord) => previewItems[0]?.type === type;

/**
 * A quib lacking its hash or its author is turned into undefined so that `need` throws;
 * `FullQuibRow` never gets such a quib from here.
 */
const wholeQuibOf = ({ content: { quib } }: Reading) => need(quib?.hash && quib.author ? quib : undefined);

/**
 * The checks are in order of precedence. An embedded quib rules out a site whatever the links are,
 * and a quib linking to both sites gives 'x'. Links without an Open Graph domain are dropped by
 * the `?? []` in `flatMap`. Domains are compared whole, so a subdomain counts only if it is listed
 * itself.
 */
export const mentionSiteOf = ({ embeds }: QuibRecord): MentionSite | undefined => {
  if (embeds?.quibs?.length) return undefined;
  const domains = embeds?.urls?.flatMap(url => url.openGraph?.domain ?? []) ?? [];
  if (domains.some(domain => xDomains.includes(domain))) return 'x';
  return domains.includes(gitHubDomain) ? 'gitHub' : undefined;
};

/**
 * Serves both replies and quotes; only a quote gets a `site`. The prefix flag is false just when
 * the parent's author is the viewer, so it is also true for a quib with no known parent author.
 */
const describeReply = (reading: Reading) => {
  const { group, content, viewerZun } = reading;
  if (!isWholeQuib(group))
    return aboutQuib(group, ionicon('purple', 'chatbox-outline'), 'replied to your quib', content.quib);
  const quib = wholeQuibOf(reading);
  return {
    view: (
      <FullQuibRow
        quib={quib}
        isUnread={group.isUnread}
        prefixReplyingToWithYou={quib.parentAuthor?.zun !== viewerZun}
        site={group.type === 'quib-quote' ? mentionSiteOf(quib) : undefined}
      />
    ),
  };
};

/**
 * One person can be the actor of several preview items, so zuns are counted once: actors 7, 7 and
 * 9 count as 2. The result is at least 1, because `actorsOf` throws when there is nobody.
 */
const countActors = (group: NotificationGroupRecord) => new Set(actorsOf(group).map(({ zun }) => zun)).size;

/** New quibs, named after the author of the first. Unlike the usual heading, this counts people. */
const newQuibs = ({ group, content }: Reading, icon: RowIcon, phrase: (authors: Run[]) => Run[]) => {
  // One is taken off for the author who is named. Actors 7, 7 and 9 leave 1, hence "and 1 other";
  // a single person leaves 0, and the author stands alone. The count covers the preview items
  // only, not the whole group.
  const others = countActors(group) - 1;
  const author = userLink(need(content.quib?.author), { type: group.type, action: 'author' });
  return {
    icon,
    avatars: actorsOf(group),
    heading: phrase(others ? [author, ` and ${plural(others, 'other')}`] : [author]),
    tap: openItems(group, 'Quibs'),
  };
};

/**
 * `satisfies` checks the entries but keeps the exact keys in the type, which the merged table in
 * `describeGroup` needs to be accepted as complete.
 */
export const quibGroups = {
  'quib-mention': reading => {
    const { group, content } = reading;
    return isWholeQuib(group)
      ? { view: <FullQuibRow quib={wholeQuibOf(reading)} isUnread={group.isUnread} /> }
      : aboutQuib(group, ionicon('purple', 'at-outline'), 'mentioned you in a quib', content.quib);
  },
  'quib-reply': describeReply,
  'quib-quote': describeReply,

  // The quib comes from `requibbedQuib`, not from `quib` as in the neighbouring entries, and both
  // excerpt and tap follow it.
  requib: ({ group, content }) =>
    aboutQuib(group, ionicon('green', 'repeat-outline'), 'requibbed your quib', content.requibbedQuib),

  'quib-reaction': ({ group, content: { quib, reaction } }) => ({
    icon: ionicon('red', 'heart-outline'),
    ...actorHeading(group, ['liked your quib']),
    excerpt: need(quib).text,
    tap: openQuib(need(reaction?.quibHash)),
  }),

  'quib-tip': ({ group, content: { quib } }) =>
    aboutQuib(
      group,
      { variant: 'purple', glyph: color => <Zint size="md" fill={color} /> },
      `gifted you ${formatNumber(need(quib?.zintsTipped))} zints for your quib`,
      quib,
    ),

  'quib-boosted': ({ group, content }) => {
    // The channel is optional here, unlike in 'new-quib-in-channel': without it the icon has no
    // picture and the predicate no name. The `shown` below makes `NotificationRow` report a view,
    // with 'no channel' standing in for a missing key.
    const { channel, hash } = need(content.quib);
    const icon = { ...octicon('green', 'megaphone', 14), channelImageUrl: channel?.imageUrl };
    const predicate = channel?.name ? `boosted your quib in ${channel.name}` : 'boosted your quib';
    return {
      ...aboutQuib(group, icon, predicate, content.quib),
      shown: { channelKey: channel?.key ?? 'no channel', quibHash: hash },
    };
  },

  'trending-quib': ({ group, content }) => {
    // Only the quib is required at this point. Its hash is demanded just when it is the single
    // one, since the tap then opens it; a group of several opens a list instead and can do
    // without.
    const { hash, text } = need(content.quib);
    const icon: RowIcon = { variant: 'yellow', glyph: color => <FlameFillIcon size={18} color={color} /> };
    if (group.totalItemCount === 1)
      return { icon, heading: 'Your quib is trending!', excerpt: text, tap: openQuib(need(hash)) };
    // The excerpt is still the text of the first quib, which is why the row also hints that there
    // are more.
    const heading = `You have ${need(group.totalItemCount)} quibs trending!`;
    return { icon, heading, excerpt: text, hint: 'Show more', tap: openItems(group, 'Trending Quibs') };
  },

  'new-quib': reading =>
    newQuibs(reading, octicon('blue', 'bell-fill'), authors => ['New quibs from ', ...authors]),

  'new-quib-in-channel': reading => {
    // The channel is part of the heading, so a quib without one drops the group.
    const { key, imageUrl } = need(reading.content.quib?.channel);
    return newQuibs(reading, { ...octicon('blue', 'bell-fill'), channelImageUrl: imageUrl }, authors => [
      ...authors,
      ' quibbed in ',
      link(`/${key}`, { type: reading.group.type, action: 'channel' }, openChannel(key)),
    ]);
  },

  'dormant-user-new-quib': reading => ({
    ...newQuibs(reading, octicon('yellow', 'sun'), authors => [
      ...authors,
      ' quibbed for the first time in a while',
    ]),
    offersSeeLessOften: true,
  }),

  'unfollowed-quib-reply': ({ group }) => {
    // At least 1, so the wording has two cases: one person, or several.
    const count = countActors(group);
    return {
      icon: octicon('blue', 'reply'),
      avatars: actorsOf(group),
      heading: [
        { text: plural(count, 'reply', 'replies') },
        ` from ${count === 1 ? 'a person' : 'people'} you don't follow`,
      ],
      tap: openItems(group, 'Quibs'),
    };
  },
} satisfies Describers;
