/*
 * Shows suggested users as a horizontal strip of cards and hides the whole row when no card is
 * visible. Two sets decide what is visible: dismissed users are filtered out of the list, while
 * followed users keep their mounted but blank cards. Cards report follow changes upwards, and the
 * row compares those reports with the offered users. Dismissals also go to a map outside the
 * components, from which a remounted row starts.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useDismissSuggestedUsers } from '@/api/feed/feedWrites';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { NestedScrollView } from '@/components/layout/NestedScrollView';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { logErrorInDevOnly } from '@/errors/devLog';
import { noteScreenChange } from '@/platform/SecondTapGuard';
import { useNavigate } from '@/routing/useNavigationMethods';
import { UserRecommendationCard } from './UserRecommendationCard';

type Recommendations = { users: readonly UserRecord[] };

type Zuns = ReadonlySet<number>;
/**
 * Shared starting value for both sets. Changes build a new set and leave this one untouched.
 */
const noZuns: Zuns = new Set();

/**
 * Dismissed users per recommendation list. Kept outside component state, which is lost when a row is
 * recycled.
 */
const dismissedFrom = new WeakMap<readonly UserRecord[], Zuns>();

/**
 * An empty name counts as missing, just like an absent one.
 */
const hasProfile = ({ displayName, username, pfp }: UserRecord) => !!displayName && !!username && !!pfp;

const useOfferedUsers = (users: readonly UserRecord[]) => {
  // The map is read only on mount, so a row that gets another list has to be remounted, which the
  // key in UserRecommendations brings about.
  const [dismissed, setDismissed] = useState(() => dismissedFrom.get(users) ?? noZuns);
  return {
    offeredUsers: users.filter(user => hasProfile(user) && !dismissed.has(user.zun)),
    remove: (zun: number) => {
      noteScreenChange();
      // Builds on the map and not on `dismissed`, which may be stale in this closure: removing 1
      // and then 2 before the next render still gives {1, 2}. The new set also lets React notice
      // the change.
      const dismissedNow = new Set([...(dismissedFrom.get(users) ?? noZuns), zun]);
      dismissedFrom.set(users, dismissedNow);
      setDismissed(dismissedNow);
    },
  };
};

/** Cards of followed users stay mounted but render nothing, so that a failed follow brings them back. */
const useFollowed = () => {
  const [followed, setFollowed] = useState(noZuns);
  return {
    followed,
    markFollowed: (zun: number, isFollowed: boolean) => {
      // Cards report on mount as well. A user who is not followed reports false, which matches the
      // empty set and stops here without a render.
      if (followed.has(zun) === isFollowed) return;
      // The next card has taken the place of this one.
      noteScreenChange();
      // The updater form matters when several cards report in one commit: with 1 and 2 both
      // followed, the second report adds to {1} and does not replace it.
      setFollowed(
        before => new Set(isFollowed ? [...before, zun] : [...before].filter(other => other !== zun)),
      );
    },
  };
};

const styles = StyleSheet.create({
  row: { paddingVertical: sizes.s4, gap: sizes.s3 },
  heading: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: sizes.s4 },
  strip: { gap: sizes.s2, paddingHorizontal: sizes.s4 },
  empty: { display: 'none' },
});

const Row = ({ users }: Recommendations) => {
  const { atoms } = useTheme();
  const { offeredUsers, remove } = useOfferedUsers(users);
  const { followed, markFollowed } = useFollowed();
  // Also true for an empty list. With users 1 and 2 offered, {1} keeps the row visible and {1, 2}
  // hides it. Hiding by style keeps the cards mounted, so an undone follow can bring the row back.
  const isEmpty = offeredUsers.every(({ zun }) => followed.has(zun));
  const dismissSuggestedUsers = useDismissSuggestedUsers();
  const { trackEvent } = useAnalytics();
  const navigate = useNavigate();

  // The card goes at once, before the request is answered. A failed request is only logged and
  // does not bring the card back.
  const dismiss = (zun: number) => {
    remove(zun);
    dismissSuggestedUsers({ zuns: [zun] }).catch(logErrorInDevOnly);
    trackEvent(SharedAmpEvent.DismissUserRecommendation);
  };
  const seeAll = () => {
    navigate('Explore', { initialTab: 'suggested', resetSearchInput: true });
    trackEvent(SharedAmpEvent.SeeMoreUserRecommendations);
  };
  return (
    <View style={[styles.row, atoms.borderB, isEmpty && styles.empty]}>
      <View style={styles.heading}>
        <Text2 size="sm" color="faint" weight="semibold" accessibilityRole="header">
          Suggested for you
        </Text2>
        <Press accessibilityRole="link" onPress={seeAll} hitSlop={hitSlop}>
          <Text2 size="sm" color="primary" weight="semibold">
            See all
          </Text2>
        </Press>
      </View>
      <NestedScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.strip}
      >
        {offeredUsers.map(user => (
          <UserRecommendationCard
            key={user.zun}
            user={user}
            onDismiss={() => dismiss(user.zun)}
            onFollowChange={isFollowed => markFollowed(user.zun, isFollowed)}
          />
        ))}
      </NestedScrollView>
    </View>
  );
};

/** A horizontal list of users that the viewer might like to follow. */
export const UserRecommendations = ({ recommendations: { users } }: { recommendations: Recommendations }) => (
  // The key resets state and scroll position when a recycled row gets another list.
  <Row key={users.map(({ zun }) => zun).join()} users={users} />
);
