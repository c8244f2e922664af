/*
 * Draws a pill with an up arrow and the toast's message inside an animated view that moves with
 * the home header. Pressing it hands the toast's own id to its onPress, so whoever made the toast
 * decides what a press does. Without an onPress, a press does nothing.
 */
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { Toast } from '@/components/toasts/toastList';
import { useMinimalShellHeaderToastTransform } from './shell/Shell';

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 40,
    paddingLeft: 14,
    paddingRight: 18,
    borderRadius: 20,
  },
});

/** Announces new quibs; pressing it refreshes the feed. */
export const RefreshFeedToast = ({ id, message, onPress }: Toast) => {
  const { colors, atoms } = useTheme();
  // Shared values drive this style, so the pill follows the header without a React render.
  const followHeaderStyle = useMinimalShellHeaderToastTransform();
  return (
    <Animated.View style={followHeaderStyle}>
      <Press
        onPress={() => onPress?.(id)}
        style={[styles.pill, atoms.shadowHeavy, { backgroundColor: colors.actionPrimary }]}
      >
        <Ionicons name="arrow-up-outline" size={18} color={colors.textLight} />
        <Text2 color="light" weight="semibold" size="sm">
          {message}
        </Text2>
      </Press>
    </Animated.View>
  );
};
