/*
 * Renders a row that sums up the least interacted with users and opens their full list when
 * pressed. The summary supplies the pictures and the line of text, and without a text the whole
 * row is left out. The unfollow button sits beside the pressable part.
 */
import { StyleSheet, View } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { type LeastInteractedWith, leastInteractedText } from './leastInteractedText';
import { UnfollowLeastInteractedWithFollowingButton } from './UnfollowLeastInteractedWithFollowingButton';

/**
 * The layout follows `count`, not the number of `users`, and a missing user just gives an avatar
 * without a URL. Two pictures of 32 stacked would need a height of 64, more than the box of 48, so
 * the second has a negative top margin that draws it up over the first.
 */
const Pictures = ({ count, users: [first, second] }: LeastInteractedWith) =>
  count === 1 ? (
    <Avatar pfpUrl={first?.pfp?.url} />
  ) : (
    <View style={styles.pictures}>
      <Avatar pfpUrl={first?.pfp?.url} diameter={32} />
      <Avatar pfpUrl={second?.pfp?.url} diameter={32} style={styles.second} />
    </View>
  );

export const LeastInteractedWithFollowingSummary = ({ summary }: { summary: LeastInteractedWith }) => {
  const { atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const text = leastInteractedText(summary);
  // Has to stay below the hooks, which must run in the same order on each render even when there
  // is nothing to show.
  if (!text) return null;

  const open = () => {
    trackEvent(AmpEvent.ClickLeastInteractedWithFollowing);
    push('LeastInteractedWithFollowing');
  };
  // The button is a sibling of `Press`, not its child, so pressing it doesn't open the list. A
  // `hitSlop` of 0 keeps the touch area of the summary from reaching over it.
  return (
    <View style={[styles.row, atoms.borderB]}>
      <Press onPress={open} hitSlop={0} style={styles.summary}>
        <Pictures {...summary} />
        <View style={atoms.flex1}>
          <Text2 weight="semibold">Least Interacted With</Text2>
          <Text2 color="muted" numberOfLines={1}>
            {text}
          </Text2>
        </View>
      </Press>
      <UnfollowLeastInteractedWithFollowingButton />
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: sizes.s4, gap: sizes.s2 },
  summary: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: sizes.s3, paddingVertical: sizes.s3 },
  pictures: { width: 48, height: 48 },
  second: { marginLeft: sizes.s3, marginTop: -sizes.s4 },
});
