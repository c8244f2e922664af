/*
 * Splits a user result between the navigation header and the profile below it.
 * `UserScreenWithUser` installs the header elements from a layout effect, and those elements read
 * the globally cached user themselves, so they follow changes to it without the options being set
 * again. If there is no user, the header options are left alone and a placeholder is shown.
 */
import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { AnalyticsContext, useAnalytics } from '@/analytics/useAnalytics';
import type { UserResult } from '@/api/records/UserResult';
import { useGloballyCachedUser } from '@/api/users/users';
import { BackButton } from '@/components/screen/BackButton';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { useIsAdmin, useIsSuperAdmin } from '@/state/useIsAdmin';
import { resolveUsername } from '@/utilities/userNames';
import { UserProfileHeaderActions } from './actions/UserProfileHeaderActions';
import type { ProfileTab } from './profileView';
import { UserProfile } from './UserProfile';
import { UserQualityButton } from './UserQualityButton';

/** The header doesn't limit the width of its left element, so it leaves room for the actions itself. */
const actionsWidth = { own: 200, other: 156 };

const HeaderLeft = ({ user: fallback, quality, badness }: UserResult) => {
  const user = useGloballyCachedUser({ fallback });
  const isOwn = useCurrentUser()?.zun === user.zun;
  const isAdmin = useIsAdmin();
  // Having either admin role drops the name from the row.
  const isSuperAdmin = useIsSuperAdmin();
  // A window 390 wide leaves 190 for this row on the viewer's own profile and 234 on another
  // user's.
  const { width } = useWindowDimensions();
  return (
    <View style={[styles.left, { maxWidth: width - actionsWidth[isOwn ? 'own' : 'other'] }]}>
      <BackButton />
      <UserQualityButton user={user} quality={quality} badness={badness} />
      {!isAdmin && !isSuperAdmin && (
        <Text2
          accessibilityRole="header"
          size={width < 360 ? 'lg' : 'xl'}
          weight="semibold"
          numberOfLines={1}
          allowFontScaling={false}
          style={styles.name}
        >
          {resolveUsername(user)}
        </Text2>
      )}
    </View>
  );
};

/**
 * `headerRight` is a plain render function, so the hook needs this component to run in.
 */
const UserScreenWithUserHeaderRightAction = ({ user, extras }: UserResult) => (
  <UserProfileHeaderActions user={useGloballyCachedUser({ fallback: user })} extras={extras} />
);

/**
 * The result is partial because a caller may have only a cached user so far.
 */
export const UserScreenWithUser = ({
  user,
  quality,
  badness,
  extras,
  initialTab,
}: Partial<UserResult> & { initialTab?: ProfileTab }) => {
  const navigation = useNavigation();
  const analytics = useAnalytics();
  const viewer = useCurrentUser();

  // A layout effect sets the options before the screen is painted, so the default title doesn't
  // appear first. The dependencies hold what the two render functions capture; when the lookup
  // brings in quality or extras, the header is set again with them.
  useLayoutEffect(() => {
    if (!user) return;
    navigation.setOptions({
      headerTitle: '',
      headerLeft: () => <HeaderLeft user={user} quality={quality} badness={badness} />,
      // The header renders outside the screen's providers.
      headerRight: () => (
        <AnalyticsContext value={analytics}>
          <UserScreenWithUserHeaderRightAction user={user} extras={extras} />
        </AnalyticsContext>
      ),
    });
  }, [navigation, analytics, user, quality, badness, extras]);

  if (!user) return <Empty icon="person" message="There was a problem loading the user profile." />;
  // Without a signed-in viewer the comparison is with undefined, so the profile counts as someone
  // else's.
  return <UserProfile user={user} isCurrentUser={user.zun === viewer?.zun} initialTab={initialTab} />;
};

const styles = StyleSheet.create({
  left: { flexDirection: 'row', alignItems: 'center' },
  name: { flexShrink: 1 },
});
