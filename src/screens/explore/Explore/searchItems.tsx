/*
 * Holds the rows and thumbnails shared by the suggestions, the typeahead and the recent searches.
 * `LinkRow` is the pressable frame, and the user and channel items fill it with a picture, names
 * and optional extras. Both items treat the record they are given as a fallback for the cached
 * one, then read everything from the result. `Overlapping` stacks small images and relies on the
 * key of each child.
 */
import type { PropsWithChildren, ReactElement } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useGloballyCachedChannel } from '@/api/channels/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useToggleFeedFollow } from '@/components/channels/useToggleFeedFollow';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { FeedImage } from '@/components/images/FeedImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Bio } from '@/components/users/Bio';
import { FollowButtonV2 } from '@/components/users/FollowButton';
import { keepTaps } from '@/platform/keepTaps';
import { useNavigate, usePush } from '@/routing/useNavigationMethods';
import { formatShorthandNumber } from '@/utilities/numbers';
import { resolveUsername } from '@/utilities/userNames';

/** Images in a row, each tucked beneath the one before it. */
export const Overlapping = ({ by, children }: { by: number; children: ReactElement[] }) => (
  <View style={styles.strip}>
    {children.map((child, index) => (
      <View key={child.key} style={{ marginLeft: index ? -by : 0, zIndex: children.length - index }}>
        {child}
      </View>
    ))}
  </View>
);

/**
 * The key is set here because callers pass this function straight to `map`, and `Overlapping`
 * copies it to its wrapper. Three of these overlapping by 12 take 31 + 19 + 19 = 69, with `zIndex`
 * 3, 2 and 1, so the first is on top.
 */
export const userThumbnail = ({ zun, pfp }: UserRecord) => (
  <Avatar key={zun} pfpUrl={pfp?.url} diameter={31} />
);

/**
 * Same size as the user thumbnail, so both kinds fit the same strip. The channel's own key
 * identifies it.
 */
export const channelThumbnail = ({ key, imageUrl }: ChannelRecord) => (
  <FeedImage key={key} imageUrl={imageUrl} size={31} />
);

/** A list row that leads somewhere, and may hold buttons of its own. */
export const LinkRow = ({
  onPress,
  centered,
  children,
}: PropsWithChildren<{ onPress: () => void; centered?: boolean }>) => {
  // Rows are not centered by default, which keeps a picture at the top beside a tall column such
  // as one with a bio. Rows of a single line ask for `centered`.
  const { atoms } = useTheme();
  return (
    <Pressable
      role="link"
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        centered && styles.centered,
        atoms.borderB,
        pressed && atoms.opacity75,
      ]}
    >
      {children}
    </Pressable>
  );
};

export const SectionHeading = ({ title }: { title: string }) => (
  <Text2 role="heading" weight="medium" color="muted" style={styles.heading}>
    {title}
  </Text2>
);

/**
 * The plural follows the exact count and not the shortened number: 1 gives "1 follower", 0 gives
 * "0 followers".
 */
const counted = (count: number, noun: string) =>
  `${formatShorthandNumber(count)} ${noun}${count === 1 ? '' : 's'}`;

/**
 * A missing `viewerContext` or follower list falls back to an empty object, so `totalCount` is
 * undefined and nothing is drawn, as for zero. If the count is there but the users are not, the
 * text appears without pictures. At most three pictures are drawn, taking 16 + 14 + 14 = 44.
 */
const KnownFollowers = ({ user }: { user: UserRecord }) => {
  const { users = [], totalCount } = user.viewerContext?.followersYouKnow ?? {};
  if (!totalCount) return null;
  return (
    <View style={styles.line}>
      <Overlapping by={2}>
        {users.slice(0, 3).map(({ zun, pfp }) => (
          <Avatar key={zun} pfpUrl={pfp?.url} diameter={16} />
        ))}
      </Overlapping>
      <Text2 size="sm" color="muted">
        {counted(totalCount, 'other')}
      </Text2>
    </View>
  );
};

/**
 * Takes the free width of the row, so long names are cut to one line and a button beside them
 * keeps its place. Children form a further line, which channels use for their follower count.
 */
const Names = ({ name, handle, children }: PropsWithChildren<{ name?: string; handle: string }>) => (
  <View style={styles.names}>
    <Text2 weight="semibold" numberOfLines={1}>
      {name}
    </Text2>
    <Text2 size="sm" color="muted" numberOfLines={1}>
      {handle}
    </Text2>
    {children}
  </View>
);

/**
 * Both extras are off by default: the typeahead leaves them out, and the suggestions turn them on.
 */
export const UserSearchItem = ({
  user: fallback,
  showFollowButton = false,
  showBio = false,
}: {
  user: UserRecord;
  showFollowButton?: boolean;
  showBio?: boolean;
}) => {
  const user = useGloballyCachedUser({ fallback });
  const push = usePush();
  // The follow button shares a line with the names, while the bio and the known followers run
  // below it across the full column.
  return (
    <LinkRow onPress={() => push('User', { zun: user.zun, username: user.username })}>
      <Avatar pfpUrl={user.pfp?.url} />
      <View style={styles.column}>
        <View style={styles.line}>
          <Names name={user.displayName} handle={resolveUsername(user)} />
          {showFollowButton && <FollowButtonV2 targetUser={user} size="sm" presentation="search" />}
        </View>
        {showBio && <Bio user={user} size="sm" {...keepTaps} />}
        <KnownFollowers user={user} />
      </View>
    </LinkRow>
  );
};

const ChannelSearchItemFollowButton = ({ channel }: { channel: ChannelRecord }) => {
  const isViewerFollowing = channel.viewerContext?.following;
  // The title and the toggle work from the same follow state, taken from the channel record. While
  // a toggle is running, `isBusy` changes the variant but not the title.
  const { run, isBusy } = useToggleFeedFollow({
    channel,
    isViewerFollowing,
    location: 'channel search item',
  });
  const title = isViewerFollowing ? 'Following' : 'Follow';
  // The fixed width keeps the row from shifting when "Follow" turns into "Following". The label
  // adds the channel key, since the title is the same on many rows.
  return (
    <ButtonV2
      title={title}
      accessibilityLabel={`${title} /${channel.key}`}
      variant={isViewerFollowing || isBusy ? 'tertiary' : 'primary'}
      height="sm"
      width={102}
      onPress={run}
    />
  );
};

/**
 * Passes the cached channel to the follow button, so the button and the row describe the same
 * record.
 */
export const ChannelSearchItem = ({
  channel: fallback,
  showFollowButton = false,
}: {
  channel: ChannelRecord;
  showFollowButton?: boolean;
}) => {
  const { colors } = useTheme();
  const channel = useGloballyCachedChannel({ fallback });
  const navigate = useNavigate();
  // A channel without a follower count is shown as having 0 followers.
  return (
    <LinkRow centered onPress={() => navigate('Channel', { channelKey: channel.key })}>
      <FeedImage imageUrl={channel.imageUrl} size={48} />
      <Names name={channel.name} handle={`/${channel.key}`}>
        <View style={styles.line}>
          <Octicons name="person-fill" size={15} color={colors.textFaint} />
          <Text2 size="sm" color="faint" numberOfLines={1} style={styles.shrink}>
            {counted(channel.followerCount ?? 0, 'follower')}
          </Text2>
        </View>
      </Names>
      {showFollowButton && <ChannelSearchItemFollowButton channel={channel} />}
    </LinkRow>
  );
};

/**
 * `shrink` is needed because React Native does not shrink children by default: without it, a long
 * follower text beside the icon would overflow instead of being cut. `names` and `column` grow to
 * fill the row, which pushes a button to its end.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s3,
    minHeight: 48,
  },
  centered: { alignItems: 'center' },
  heading: { paddingHorizontal: sizes.s4, paddingTop: sizes.s4, paddingBottom: sizes.s1 },
  strip: { flexDirection: 'row', alignItems: 'center' },
  column: { flex: 1, gap: sizes.s1, justifyContent: 'center' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  names: { flex: 1, gap: 2 },
  shrink: { flexShrink: 1 },
});
