/*
 * Renders one suggested user with a dismiss button, a profile link and a follow button. The follow
 * state comes from the globally cached record, not from the list, and an effect reports it to the
 * parent. Once the user is followed the card renders null but stays mounted, so it can report and
 * show itself again if the follow is undone.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { FollowButton } from '@/components/users/FollowButton';
import { usePush } from '@/routing/useNavigationMethods';
import { formatFollowersYouKnow } from './formatFollowersYouKnow';

/**
 * The automatic top margin of `follow` pushes the button to the bottom of the card, whatever
 * height the texts above it take.
 */
const styles = StyleSheet.create({
  card: {
    width: 175,
    alignItems: 'center',
    paddingHorizontal: sizes.s3,
    paddingTop: sizes.s5,
    paddingBottom: 14,
    gap: 2,
  },
  dismiss: { position: 'absolute', top: 8, right: 8, zIndex: 1 },
  name: { marginTop: sizes.s2 },
  circle: { marginTop: sizes.s1, minHeight: 32 },
  follow: { marginTop: 'auto', alignSelf: 'stretch', paddingTop: 10 },
});

export const UserRecommendationCard = ({
  user: givenUser,
  onDismiss,
  onFollowChange,
}: {
  user: UserRecord;
  onDismiss: () => void;
  onFollowChange: (isFollowed: boolean) => void;
}) => {
  const { colors, atoms } = useTheme();
  // The list's record is only the fallback; a merge into the global cache rerenders the card with
  // the new follow state.
  const user = useGloballyCachedUser({ fallback: givenUser });
  const { zun, username, displayName, pfp, viewerContext } = user;
  const trackQuibClick = useTrackQuibClick();
  const { trackEvent } = useAnalytics();
  const push = usePush();

  // A record without a viewer context counts as not followed.
  const isFollowing = !!viewerContext?.following;
  // Reads the latest onFollowChange without making it a dependency. The parent passes a new
  // function on every render, which would otherwise rerun the effect each time. The effect also
  // runs on mount, so the parent must accept a report that changes nothing.
  const notifyFollowChange = useEffectEvent(() => onFollowChange(isFollowing));
  // biome-ignore lint/correctness/useExhaustiveDependencies: notify whenever the follow state changes
  useEffect(() => notifyFollowChange(), [isFollowing]);
  // This must come after the effect, which still has to run while the card is hidden.
  if (isFollowing) return null;

  const openProfile = () => {
    trackQuibClick({ type: QuibClickType.Author });
    push('User', { zun, username });
  };
  // Without this data the text below is empty, but its minimum height keeps the space.
  const { users, totalCount } = viewerContext?.followersYouKnow ?? {};
  return (
    <View style={[styles.card, atoms.roundedLg, atoms.border, { backgroundColor: colors.bgFaint }]}>
      <Press
        accessibilityLabel={`Dismiss ${displayName}`}
        onPress={onDismiss}
        hitSlop={hitSlop}
        style={styles.dismiss}
      >
        <Octicons name="x" size={20} color={colors.feedMutedIcon} />
      </Press>
      <Press accessibilityLabel={`Open the profile of ${displayName}`} onPress={openProfile}>
        <Avatar pfpUrl={pfp?.url} diameter={64} />
      </Press>
      <Text2 weight="bold" numberOfLines={1} style={styles.name}>
        {displayName}
      </Text2>
      <Text2 size="sm" color="muted" numberOfLines={1}>
        @{username}
      </Text2>
      <Text2 size="xs" color="faint" align="center" numberOfLines={2} style={styles.circle}>
        {formatFollowersYouKnow(users, totalCount)}
      </Text2>
      <View style={styles.follow}>
        <FollowButton
          followee={user}
          isViewerFollowing={isFollowing}
          style={atoms.rounded}
          textStyle={atoms.fontSemibold}
          onPress={() => trackEvent(SharedAmpEvent.FollowUserRecommendation)}
        />
      </View>
    </View>
  );
};
