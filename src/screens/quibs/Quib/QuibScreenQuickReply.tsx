/*
 * Draws a bar that resembles a text field but is a button, which opens the composer with the
 * focused quib as the parent. `QuibScreenQuickReply` decides from the cached record whether a bar
 * appears at all. `ReplyBar` is a separate component, so its hooks run just while a bar is shown.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useGloballyCachedQuib } from '@/api/quibs/quibs';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useNoLineAboveTabs } from '@/components/screen/useNoLineAboveTabs';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsername } from '@/utilities/userNames';

/**
 * The radius is half the minimum height, which makes the ends of the field semicircles.
 */
const styles = StyleSheet.create({
  bar: { paddingHorizontal: sizes.s3, paddingVertical: sizes.s2 },
  field: { minHeight: 44, borderRadius: 22, justifyContent: 'center', paddingHorizontal: sizes.s4 },
});

/** Looks like a reply field; a tap opens the composer. */
const ReplyBar = ({ quib: { hash, author } }: { quib: QuibRecord }) => {
  const { colors, atoms } = useTheme();
  const { triggerImpactAsync } = useHaptics();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  // The press handlers spring this between 1 and 0.975. It is a shared value, so the field shrinks
  // without rendering the component again.
  const scale = useSharedValue(1);
  useNoLineAboveTabs();
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: scale.value }] }));

  // The haptic promise is not awaited, so navigation does not wait for the vibration.
  const openComposer = () => {
    void triggerImpactAsync();
    trackEvent(MobileAmpEvent.PressThreadQuickReply);
    push('CreateQuib', createQuibParamsWithIntent({ parentQuibHash: hash }));
  };
  return (
    <View style={[styles.bar, atoms.borderT, { backgroundColor: colors.bgTabBar }]}>
      <ClearOfToasts />
      <Animated.View style={scaled}>
        <Pressable
          accessibilityRole="button"
          onPressIn={() => scale.set(withSpring(0.975))}
          onPressOut={() => scale.set(withSpring(1))}
          onPress={openComposer}
          style={[styles.field, { backgroundColor: colors.bgInputElevated }]}
        >
          <Text2 color="faint" numberOfLines={1}>
            Reply to {resolveUsername(author)}
          </Text2>
        </Pressable>
      </Animated.View>
    </View>
  );
};

/** The reply bar for the focused quib, shown if it accepts replies. */
export const QuibScreenQuickReply = ({ quib }: { quib: QuibRecord }) => {
  // The flags come from the cached record, with the prop as its fallback, so a quib that is
  // deleted or closed to replies after the thread loaded can still lose its bar. The bar is also
  // left out when the author's viewer context has `blockedBy` set.
  const { author, deleted, replyDisabled } = useGloballyCachedQuib({ fallback: quib });
  return deleted || replyDisabled || author.viewerContext?.blockedBy ? null : <ReplyBar quib={quib} />;
};
