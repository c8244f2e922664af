/*
 * Describes notifications about channels, from launches, invites and follows to warnings and
 * streaks, as rows or, for a single announcement, as a complete view. The group supplies totals
 * and preview items, and the content supplies the channel, quib or streak. There can be fewer
 * preview items than the total says, so wording and tap targets often depend on both. Helpers from
 * the reading module build the headings and many of the taps.
 */
import type { NotificationGroupRecord } from '@/api/records/NotificationGroupRecord';
import { MegaphoneIcon } from '@/components/channels/icons';
import { timeLeft } from '@/components/channels/prompts/promptTexts';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { aboutChannelStreakPromptKey, startChannelStreakPromptKey } from '@/storage/promptKeys';
import { FollowableChannel } from '../rows/FollowableChannel';
import { ChannelStreaksIcon, ionicon, octicon } from '../rows/icons';
import { Announcement } from '../rows/quibRows';
import { RoleInviteCard } from '../rows/roleInvites';
import type { Row, RowIcon, Run } from '../rows/row';
import {
  actorHeading,
  type Describers,
  link,
  need,
  openActors,
  openChannel,
  openItems,
  openQuib,
  plural,
  type Reading,
  userLink,
} from './reading';

const streakIcon: RowIcon = {
  variant: 'yellow',
  glyph: color => <ChannelStreaksIcon size={20} color={color} />,
};

/**
 * Any role but 'member' gets the shield.
 */
const roleIcon = (role: string) =>
  role === 'member' ? ionicon('purple', 'person-circle-outline') : octicon('purple', 'shield-check', 17);

const hour = 3_600_000;
/**
 * An average year with leap days, 8766 hours.
 */
const year = 365.25 * 24 * hour;

/** A time span without its sign: minutes, then hours for up to 26 days, then months and years. */
export const countdown = (span: number) => {
  const length = Math.abs(span);
  // The rounded hours decide, so 623.5 hours already count as 624, which is 26 days, and are given
  // in months.
  if (Math.round(length / hour) < 624) return timeLeft(length);
  const months = Math.round((12 * length) / year);
  // Neither unit can come out as 0. A span of 624 hours is 12 * 624 / 8766 = 0.85 months and
  // rounds to 1, and 11 rounded months are at least 10.5 / 12 = 0.875 years, which also rounds to
  // 1.
  return months < 11 ? `${months}mth` : `${Math.round(length / year)}y`;
};

const describeLaunch = ({ group, content }: Reading): Row => {
  const { type } = group;
  const isTrending = type === 'trending-channel';
  const channel = need(content.channel);
  const channelKey = need(channel.key);
  const creator = group.previewItems[0]?.actor;
  // An empty list becomes undefined, so it takes the same path as a missing one.
  const followers = content.followers?.length ? content.followers : undefined;

  const creatorClick = isTrending ? { type, channelKey } : { type, channelKey, action: 'follower' };
  const joined = creator
    ? ['joined ', userLink(creator, creatorClick), "'s new channel"]
    : ['joined a new channel'];
  // With followers the heading counts them: bo and a numFollowers of 4 give 'bo and 3 others', and
  // a missing or zero count is taken as 1. Without followers the creator is named instead, and
  // just this path requires one.
  const { avatars, heading } = followers
    ? actorHeading(group, joined, { actors: followers, total: content.numFollowers || 1 })
    : actorHeading(group, ['launched a new channel'], { actors: [need(creator)], total: 1 });
  return {
    icon: { ...octicon('brown', isTrending ? 'flame' : 'rocket', 13), channelImageUrl: channel.imageUrl },
    avatars: isTrending && followers ? avatars : undefined,
    heading,
    card: (
      <FollowableChannel
        type={type}
        channel={channel}
        style={isTrending ? 'notification-vertical' : 'notification'}
      />
    ),
    tap: openChannel(channelKey),
    shown: { channelKey },
  };
};

/**
 * Names both channels if the group consists of exactly two known ones. Otherwise it names the
 * first and counts the rest from the total, so one preview item in a total of 3 gives '/cats and 2
 * other channels'. If the first is unknown, the total alone is given, as in '3 channels'. The
 * caller handles a single invite itself, as the rest would be 0 here.
 */
const invitingChannels = ({ previewItems, totalItemCount: total }: NotificationGroupRecord): Run[] => {
  const [first, second] = previewItems.map(
    ({ content }) => content.channel && { text: `/${content.channel.key}` },
  );
  if (first && second && previewItems.length === 2 && total === 2) return [first, ' and ', second];
  return first ? [first, ` and ${total - 1} other channels`] : [plural(need(total), 'channel')];
};

const describeRoleInvite = ({ group, content }: Reading): Row => {
  // Both are checked, because one preview item can belong to a larger total.
  if (group.previewItems.length === 1 && group.totalItemCount === 1) {
    const [role, channel] = [need(content.role), need(content.channel)];
    return {
      icon: roleIcon(role),
      heading: [`You are invited to become a ${role}`],
      card: <RoleInviteCard channel={channel} role={role} />,
      tap: openChannel(need(channel.key), 'push'),
    };
  }
  // Without a role in the content, the last part of the group id is used:
  // 'all:channel-role-invite:member' gives 'member'.
  const role = content.role ?? need(group.id.split(':').at(-1));
  return {
    icon: roleIcon(role),
    heading: [`You are invited to become a ${role} of `, ...invitingChannels(group)],
    card: content.channel && (
      <RoleInviteCard channel={content.channel} otherCount={group.totalItemCount - 1} />
    ),
    tap: openItems(group, `${role.charAt(0).toUpperCase()}${role.slice(1).toLowerCase()} Invites`),
  };
};

export const channelGroups = {
  'channel-launch': describeLaunch,
  'trending-channel': describeLaunch,
  'channel-role-invite': describeRoleInvite,

  'channel-role-accept': ({ group, content }) => {
    const [role, channelKey] = [need(content.role), need(content.channel?.key)];
    const predicate = group.totalItemCount === 1 ? `is now a ${role} of ` : `are now ${role}s of `;
    return {
      icon: roleIcon(role),
      ...actorHeading(group, [predicate, { text: `/${channelKey}` }]),
      tap: ({ push }) => push('ChannelManageMembers', { channelKey }),
    };
  },

  'channel-suggestion': ({ group, content }) => {
    // For a suggestion, the id of the preview item is the channel key.
    const channelKey = need(group.previewItems[0]?.id);
    const click = { type: group.type, action: 'follow channel' };
    return {
      icon: octicon('brown', 'calendar'),
      heading: [{ text: need(content.title) }],
      body: content.description,
      buttons: [
        {
          title: 'Join',
          variant: 'normal',
          press: { click, action: ({ joinChannel }) => joinChannel(channelKey) },
        },
      ],
      tap: openChannel(channelKey),
    };
  },

  'channel-follow': ({ group, content }) => {
    // The key replaces a name that is undefined, but not an empty one.
    const { key: channelKey, name = channelKey, imageUrl } = need(content.channel);
    const click = { type: group.type, channelKey, action: 'channel' };
    return {
      icon: { ...ionicon('blue', 'person-add-outline'), channelImageUrl: imageUrl },
      ...actorHeading(group, ['followed ', link(name, click, openChannel(channelKey))]),
      tap: openActors(group),
      shown: { id: group.id, channelKey },
    };
  },

  'channel-warning': ({ group, content }) => {
    // The channel is optional, and without it the heading says 'its channel' with no link. The
    // hash is required, because the tap opens the quib.
    const { hash, text, channel } = need(content.quib);
    const click = { type: group.type, action: 'channel' };
    return {
      icon: ionicon('red', 'alert'),
      heading: [
        'Your quib does not follow the norms for ',
        channel ? link(`/${channel.key}`, click, openChannel(channel.key, 'push')) : 'its channel',
      ],
      excerpt: text,
      tap: openQuib(need(hash)),
    };
  },

  'can-boost': ({ content: { channelKey, channelName, channelImageUrl } }) => ({
    icon: { ...octicon('green', 'megaphone'), channelImageUrl },
    heading: `Boost available in ${need(channelName)}`,
    body: 'You can boost 1 quib every 24 hours',
    tap: openChannel(need(channelKey)),
    shown: { channelKey },
  }),

  'channel-pinned-quib': ({ group, content }) => {
    const quib = need(content.quib);
    // Read before the single case returns, so the channel is required whatever the total.
    const { key, imageUrl } = need(quib.channel);
    if (group.totalItemCount === 1) return { view: <Announcement quib={quib} /> };
    return {
      icon: {
        variant: 'purple',
        glyph: color => <MegaphoneIcon size={16} color={color} />,
        channelImageUrl: imageUrl,
      },
      heading: `${need(group.totalItemCount)} announcements in /${key}`,
      hasChevron: true,
      tap: openItems(group, `Announcements in /${key}`),
    };
  },

  'channel-streak': ({ content }) => {
    const { streakCount, channel, metadata } = need(content.streak);
    const channelKey = need(channel.key);
    const days = plural(need(streakCount), 'day');
    const row = {
      icon: streakIcon,
      hint: 'Quib now',
      tap: ({ push }) => push('CreateQuib', createQuibParamsWithIntent({ channelKey })),
    } satisfies Partial<Row>;
    // No metadata means no known deadline, so the excerpt gives the length of the streak instead,
    // and a count of 0 leaves it out.
    if (!metadata) {
      const excerpt = streakCount ? `You've quibbed for ${days} in /${channelKey}.` : undefined;
      return { ...row, heading: 'Keep your streak', excerpt };
    }
    const expiresAt = new Date(need(metadata.expiresAtTimestamp)).getTime();
    return {
      ...row,
      heading: `Keep your streak in /${channelKey}${streakCount ? ` (${days})` : ''}`,
      // A function of the current time, so the remaining span can be worked out anew without
      // describing the group again.
      excerpt: now => `Your streak expires in ${countdown(expiresAt - now)}.`,
    };
  },

  'channel-streak-ended': () => ({
    icon: streakIcon,
    heading: 'Streak ended',
    hint: 'Start new streak',
    tap: ({ showPrompt }) => showPrompt({ key: startChannelStreakPromptKey }),
  }),

  'channel-streak-update': ({ content }) => {
    // A count of 0 also reads as a started streak of 1 day.
    const { streakCount, channel } = need(content.streak);
    return {
      icon: streakIcon,
      heading:
        streakCount > 1
          ? `Streak in /${channel.key} continued! (${streakCount} days)`
          : `Started streak in /${channel.key} (1 day)`,
      hint: 'View streak details',
      tap: ({ showPrompt }) => showPrompt({ key: aboutChannelStreakPromptKey }),
    };
  },
} satisfies Describers;
