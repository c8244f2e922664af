/*
 * Places a follow button on the corner of an avatar. WithFollowBadge checks that there is a user
 * and enough room, FollowBadge checks the viewer's relation to that user, and FollowButton draws
 * the button and handles the press. The follow state comes from the global user cache, so the
 * badge can disappear when the user is followed elsewhere.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useChangeFollow, useExplainDisabledFollow } from '@/components/users/useChangeFollow';
import { Box } from '@/platform/Box';
import { useUserAppContext } from '@/state/UserAppContext';
import { resolveUsernameShort } from '@/utilities/userNames';

/**
 * Returns the press handler, which follows and never unfollows.
 */
const useFollowFromAvatar = (followee: UserRecord) => {
  const changeFollow = useChangeFollow();
  const trackQuibClick = useTrackQuibClick();
  const { trackEvent } = useAnalytics();
  return () => {
    // Both events go out before the follow is attempted, so they count presses and not successful
    // follows.
    trackQuibClick({ type: QuibClickType.FollowAuthor });
    trackEvent(SharedAmpEvent.FollowUser, { 'is remove': false, on: 'avatar' });
    return changeFollow(followee, true);
  };
};

const FollowButton = ({ user, isHighlighted }: { user: UserRecord; isHighlighted?: boolean }) => {
  const { colors } = useTheme();
  // With following disabled, a press is meant to lead to the explanation instead of the follow.
  const { disableFollow } = useUserAppContext();
  const follow = useFollowFromAvatar(user);
  const explain = useExplainDisabledFollow(user);
  return (
    <Press
      accessibilityLabel={`Follow ${resolveUsernameShort(user)}`}
      onPress={follow}
      disabled={disableFollow}
      onDisabledPress={explain}
      withHaptic
      style={[
        styles.badge,
        {
          backgroundColor: colors.bgAction,
          borderColor: isHighlighted ? colors.bgQuibHighlight : colors.bgAppStart,
        },
      ]}
    >
      <Octicons name="plus" size={10} color={colors.textLight} />
    </Press>
  );
};

/** A small plus button for a user whom the viewer doesn't follow yet. */
const FollowBadge = ({ user, isHighlighted }: { user: UserRecord; isHighlighted?: boolean }) => {
  const viewer = useCurrentUser();
  // The user passed in may be older than the cache, so it serves as the fallback.
  const cachedUser = useGloballyCachedUser({ fallback: user });
  // Signed-out viewers, the viewer's own avatar and users already followed get no badge. A missing
  // viewerContext counts as not following.
  if (!viewer || viewer.zun === user.zun || cachedUser.viewerContext?.following) return null;
  // A separate component, so that the hooks for following run just for badges that are shown.
  return <FollowButton user={cachedUser} isHighlighted={isHighlighted} />;
};

/**
 * The badge is 20 wide and would hide most of a smaller avatar. A diameter of exactly 24 still
 * gets one.
 */
const smallestWithBadge = 24;

/** Renders the follow badge as the avatar's sibling, so that each gets its own presses. */
export const WithFollowBadge = ({
  user,
  diameter,
  isHighlighted,
  style,
  children,
}: PropsWithChildren<{
  /** Without one there is no badge, and a recycled row keeps its views. */
  user: UserRecord | undefined;
  diameter: number;
  isHighlighted?: boolean;
  /**
   * Applied after the diameter, so a width or height in it wins.
   */
  style?: StyleProp<ViewStyle>;
}>) => (
  <Box style={[{ width: diameter, height: diameter }, style]}>
    {children}
    {user && diameter >= smallestWithBadge && <FollowBadge user={user} isHighlighted={isHighlighted} />}
  </Box>
);

/**
 * The border around the badge, coloured like the row behind it so that the button looks cut out of
 * the avatar.
 */
const ring = 2;

/**
 * The ring of 2 makes the badge 16 + 4 = 20 wide, and the radius of 10 makes it a circle. It
 * overhangs the avatar by 3 on the right and bottom.
 */
const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    right: -ring - 1,
    bottom: -ring - 1,
    width: 16 + 2 * ring,
    height: 16 + 2 * ring,
    borderRadius: 8 + ring,
    borderWidth: ring,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
