import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useDismissSuggestedUsers } from '@/api/feedWrites';
import type { UserRecord } from '@/api/records/UserRecord';
import { SharedAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { logErrorInDevOnly } from '@/app/errors/devLog';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';
import { UserRecommendationCard } from './UserRecommendationCard';

type Recommendations = { users: readonly UserRecord[] };

/** Who is gone from each list that came from the backend: rows that scroll away forget, people don't. */
const goneFrom = new WeakMap<readonly UserRecord[], ReadonlySet<number>>();
const nobody: ReadonlySet<number> = new Set();

const hasProfile = ({ displayName, username, pfp }: UserRecord) => !!displayName && !!username && !!pfp;

const useShownUsers = (users: readonly UserRecord[]) => {
  const [gone, setGone] = useState(() => goneFrom.get(users) ?? nobody);
  return {
    shownUsers: users.filter(user => hasProfile(user) && !gone.has(user.zun)),
    remove: (zun: number) => {
      const goneNow = new Set([...(goneFrom.get(users) ?? nobody), zun]);
      goneFrom.set(users, goneNow);
      setGone(goneNow);
    },
  };
};

const styles = StyleSheet.create({
  row: { paddingVertical: 16, gap: 12 },
  heading: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 16 },
  strip: { gap: 8, paddingHorizontal: 16 },
});

const Row = ({ users }: Recommendations) => {
  const { styles: atoms } = useTheme();
  const { shownUsers, remove } = useShownUsers(users);
  const dismissSuggestedUsers = useDismissSuggestedUsers();
  const { trackEvent } = useAnalytics();
  const navigate = useNavigate();
  if (!shownUsers.length) return null;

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
    <View style={[styles.row, atoms.borderB]}>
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
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {shownUsers.map(user => (
          <UserRecommendationCard
            key={user.zun}
            user={user}
            onDismiss={() => dismiss(user.zun)}
            onFollowed={() => remove(user.zun)}
          />
        ))}
      </ScrollView>
    </View>
  );
};

/** People that the viewer might like to follow, side by side. */
export const UserRecommendations = ({ recommendations: { users } }: { recommendations: Recommendations }) => (
  // In a recycled row a new list of people starts from scratch, and at its beginning.
  <Row key={users.map(({ zun }) => zun).join()} users={users} />
);
