/*
 * Tells a new user how many more people to follow, then offers the improved feed. The number left
 * is the target minus the current following count and selects one of two layouts: a finished one
 * whose button calls `onRefreshFeed`, or a progress row that leads to the suggestions in Explore.
 */
import { StyleSheet, View } from 'react-native';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import { Button } from '@/components/buttons/Button';
import { Press } from '@/components/buttons/Press';
import { bannerStyles } from '@/components/feed/bannerStyles';
import { CircleProgressIndicator } from '@/components/glyphs/CircleProgressIndicator';
import { ChevronRightIcon, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useUserAppContext } from '@/state/UserAppContext';

const styles = StyleSheet.create({
  check: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
});

const describe = (remaining: number) => {
  if (remaining === 0) return 'Your improved feed is ready!';
  return remaining === 1
    ? 'Follow 1 more user to improve your feed'
    : `Follow ${remaining} more users to improve your feed`;
};

export const NewUserFollowsBanner = ({ onRefreshFeed }: { onRefreshFeed: () => void }) => {
  const { colors, atoms } = useTheme();
  const { newUserStatus } = useUserAppContext();
  const user = useGloballyCachedCurrentUser();
  const navigate = useNavigate();
  const target = newUserStatus?.targetFollowingCount;
  // Without the user record, the count below would default to 0 and understate the progress, so
  // nothing is shown until it exists. The return has to follow the hooks, which must run in the
  // same order on each render.
  if (!newUserStatus?.showFollowsBanner || target === undefined || !user) return null;

  const { followingCount = 0 } = user;
  // With a target of 5, following 3 leaves 2; following 8 would leave -3, which is raised to 0 and
  // counts as finished.
  const remaining = Math.max(0, target - followingCount);
  const row = [bannerStyles.row, atoms.roundedLg, { backgroundColor: colors.bgLightPurple }];
  const text = (
    <Text2 size="sm" weight="medium" style={bannerStyles.text}>
      {describe(remaining)}
    </Text2>
  );
  // Also takes the case of a target of 0. Below this branch the target is larger than the
  // following count, so the division for the progress ring has a nonzero divisor and stays under
  // 1: 3 of 5 gives 0.6.
  if (remaining === 0) {
    return (
      <View style={bannerStyles.frame}>
        <View style={row}>
          <View style={[styles.check, { backgroundColor: colors.textLink }]}>
            <Octicons name="check" size={14} color={colors.bgAppStart} />
          </View>
          {text}
          <Button title="View feed" size="xs" variant="muted" fontWeight="normal" onPress={onRefreshFeed} />
        </View>
      </View>
    );
  }
  return (
    <View style={bannerStyles.frame}>
      <Press
        accessibilityRole="link"
        style={row}
        onPress={() => navigate('Explore', { initialTab: 'suggested', resetSearchInput: true })}
      >
        <CircleProgressIndicator
          progress={followingCount / target}
          stroke={colors.textLink}
          strokeAlternate={colors.borderDefault}
          backgroundColor={colors.bgLightPurple}
          strokeWidth={5}
          outerRadius={12}
          startSide="top"
        />
        {text}
        <ChevronRightIcon color={colors.textMuted} />
      </Press>
    </View>
  );
};
