import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { useCreateFollow } from '@/api/follows';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users';
import { SharedAmpEvent } from '@/app/analytics/events';
import { QuibClickType, useTrackQuibClick } from '@/app/analytics/quibTracking';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { useGlobalPrompts } from '@/app/contexts/GlobalPrompts';
import { useUserAppContext } from '@/app/contexts/UserAppContext';
import { useUserLinkHelpers } from '@/app/contexts/UserLinkHelpers';
import { UnableToFollowUserError } from '@/app/errors/errors';
import { trackError } from '@/app/errors/trackError';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useToast } from '@/components/toasts/useToast';
import { usePush } from '@/navigation/useNavigationMethods';
import { followsDisabledPromptKey } from '@/storage/keys';
import { resolveUsernameShort } from '@/utilities/userNames';

const useFollowFromAvatar = (followee: UserRecord, follower: UserRecord) => {
  const createFollow = useCreateFollow();
  const trackQuibClick = useTrackQuibClick();
  const { trackEvent } = useAnalytics();
  const { show } = useToast();
  return async () => {
    trackQuibClick({ type: QuibClickType.FollowAuthor });
    trackEvent(SharedAmpEvent.FollowUser, { 'is remove': false, on: 'avatar' });
    try {
      await createFollow({ followee, follower });
    } catch (error) {
      show('Unable to follow user', { type: 'danger' });
      trackError(
        new UnableToFollowUserError({
          error,
          followerZun: follower.zun,
          followeeZun: followee.zun,
          follow: true,
        }),
      );
    }
  };
};

/** At the limit of follows a press leads to the profile instead or, already there, to the reason. */
const useExplainDisabledFollow = ({ zun, username }: UserRecord) => {
  const { shouldLinkToUser } = useUserLinkHelpers();
  const { showGlobalPrompt } = useGlobalPrompts();
  const push = usePush();
  return () => {
    if (shouldLinkToUser({ zun })) push('User', { zun, username });
    else showGlobalPrompt({ key: followsDisabledPromptKey });
  };
};

const FollowButton = ({
  user,
  viewer,
  isHighlighted,
}: {
  user: UserRecord;
  viewer: UserRecord;
  isHighlighted?: boolean;
}) => {
  const { colors } = useTheme();
  const { disableFollow } = useUserAppContext();
  const follow = useFollowFromAvatar(user, viewer);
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

/** A small plus for somebody whom the viewer doesn't follow yet. */
const FollowBadge = ({ user, isHighlighted }: { user: UserRecord; isHighlighted?: boolean }) => {
  const viewer = useGloballyCachedUser({ fallback: useCurrentUser() });
  const cachedUser = useGloballyCachedUser({ fallback: user });
  if (!viewer || viewer.zun === user.zun || cachedUser.viewerContext?.following) return null;
  return <FollowButton user={cachedUser} viewer={viewer} isHighlighted={isHighlighted} />;
};

const smallestWithBadge = 24;

/** An avatar with the badge that follows its user, beside the picture so that each takes its own presses. */
export const WithFollowBadge = ({
  user,
  diameter,
  isHighlighted,
  style,
  children,
}: PropsWithChildren<{
  user: UserRecord;
  diameter: number;
  isHighlighted?: boolean;
  style?: StyleProp<ViewStyle>;
}>) => (
  <View style={[{ width: diameter, height: diameter }, style]}>
    {children}
    {diameter >= smallestWithBadge && <FollowBadge user={user} isHighlighted={isHighlighted} />}
  </View>
);

const ring = 2;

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
