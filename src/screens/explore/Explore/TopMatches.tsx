/*
 * Draws the user and channel matches as two rows of cards that scroll sideways. `TopMatches`
 * leaves out a row that has no records, and each row pairs a heading with its cards. A card takes
 * the record from the search as a fallback for the cached one and opens the profile or channel
 * when pressed. "View all" switches to the full tab through `setTab`. `Heading` is also used on
 * its own by the scene that places these rows above its list.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useGloballyCachedChannel } from '@/api/channels/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { FeedFollowButton } from '@/components/channels/FeedFollowButton';
import { ChannelKeyAndCount } from '@/components/channels/ListChannel';
import { Avatar } from '@/components/images/Avatar';
import { NestedScrollView } from '@/components/layout/NestedScrollView';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { FollowButton } from '@/components/users/FollowButton';
import { UserDisplayNameUsername } from '@/components/users/UserDisplayNameUsername';
import { usePush } from '@/routing/useNavigationMethods';

/**
 * The pressed style comes last and is `false` when idle, which React Native ignores in a style
 * array.
 */
const Card = ({ onPress, children }: PropsWithChildren<{ onPress: () => void }>) => {
  const { colors, atoms } = useTheme();
  return (
    <Pressable
      role="link"
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        atoms.roundedLg,
        atoms.border,
        { backgroundColor: colors.bgFaint },
        pressed && atoms.opacity75,
      ]}
    >
      {children}
    </Pressable>
  );
};

/**
 * The search record is renamed to `fallback`, so that everything below reads the cached record.
 * The follow state shown by the button therefore comes from the cache hook and not directly from
 * the search.
 */
const SearchTopUserCard = ({ user: fallback }: { user: UserRecord }) => {
  const user = useGloballyCachedUser({ fallback });
  const { trackEvent } = useAnalytics();
  const trackQuibClick = useTrackQuibClick();
  const push = usePush();
  // Used for the card and for the name inside it, so the click is tracked whichever of the two is
  // pressed.
  const open = () => {
    trackQuibClick({ type: QuibClickType.Author });
    push('User', { zun: user.zun, username: user.username });
  };
  // `hideFollowsYou` is set here as in the recent profile rows. A missing picture or bio is passed
  // on as undefined.
  return (
    <Card onPress={open}>
      <View style={styles.cardTop}>
        <Avatar pfpUrl={user.pfp?.url} diameter={56} />
        <FollowButton
          followee={user}
          isViewerFollowing={user.viewerContext?.following}
          onPress={() => trackEvent(SharedAmpEvent.FollowUser)}
        />
      </View>
      <UserDisplayNameUsername user={user} hideFollowsYou onUserPressCallback={open} />
      <Text2 size="sm" numberOfLines={1}>
        {user.profile?.bio?.text}
      </Text2>
    </Card>
  );
};

/**
 * Works like the user card, but its name is plain text, so the card's own handler is the way to
 * the channel.
 */
const SearchTopChannelCard = ({ channel: fallback }: { channel: ChannelRecord }) => {
  const channel = useGloballyCachedChannel({ fallback });
  const push = usePush();
  // The channel is addressed by its key alone. `location` tells the follow button where it is
  // being used. The extra margin under the top line separates the picture from the name.
  return (
    <Card onPress={() => push('Channel', { channelKey: channel.key })}>
      <View style={[styles.cardTop, styles.aboveName]}>
        <Avatar pfpUrl={channel.imageUrl} diameter={64} />
        <FeedFollowButton
          channel={channel}
          location="explore"
          isViewerFollowing={channel.viewerContext?.following}
        />
      </View>
      <Text2 weight="semibold" numberOfLines={1}>
        {channel.name}
      </Text2>
      <ChannelKeyAndCount channel={channel} />
    </Card>
  );
};

/**
 * The link depends on `onViewAll`: the card rows pass it, while the heading above the quibs does
 * not and shows a title alone.
 */
export const Heading = ({ title, onViewAll }: { title: string; onViewAll?: () => void }) => (
  <View style={styles.heading}>
    <Text2 role="heading" weight="bold">
      {title}
    </Text2>
    {onViewAll && (
      <View>
        <Link title="View all" onPress={onViewAll} />
      </View>
    )}
  </View>
);

/**
 * The rest props are exactly what `Heading` takes. The title also serves as the boundary's
 * `rowKey`, so "Users" and "Channels" have distinct keys. Cards can be pressed while the keyboard
 * is up, because taps are handled by the children.
 */
const CardRow = ({ children, ...heading }: PropsWithChildren<{ title: string; onViewAll: () => void }>) => (
  <RowBoundary rowKey={heading.title}>
    <Heading {...heading} />
    <NestedScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.cards}
    >
      {children}
    </NestedScrollView>
  </RowBoundary>
);

type TopMatchesProps = {
  users: readonly UserRecord[];
  channels: readonly ChannelRecord[];
  /**
   * Expects a key from `resultTabs`. The "users" and "channels" passed below have to match that
   * list, since an unknown key resolves to the first tab.
   */
  setTab: (key: string) => void;
};

/** The head of the "Top" tab: the best users and channels. */
export const TopMatches = ({ users, channels, setTab }: TopMatchesProps) => (
  <>
    {users.length > 0 && (
      <CardRow title="Users" onViewAll={() => setTab('users')}>
        {users.map(user => (
          <SearchTopUserCard key={user.zun} user={user} />
        ))}
      </CardRow>
    )}
    {channels.length > 0 && (
      <CardRow title="Channels" onViewAll={() => setTab('channels')}>
        {channels.map(channel => (
          <SearchTopChannelCard key={channel.key} channel={channel} />
        ))}
      </CardRow>
    )}
  </>
);

/**
 * Cards have a fixed width because a horizontal scroll view gives its children no width to fill.
 * The side padding is on the scrolled content, equal to that of the heading: the first card lines
 * up with the title, yet cards can scroll right to the edge of the screen.
 */
const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
    marginTop: sizes.s1,
    paddingHorizontal: sizes.s4,
  },
  cards: { gap: sizes.s3, paddingHorizontal: sizes.s4 },
  card: { width: 250, padding: sizes.s3 },
  cardTop: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between' },
  aboveName: { marginBottom: sizes.s2 },
});
