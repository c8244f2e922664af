/*
 * Shows one of two rows, depending on a flag that the parent owns: a button that asks for the
 * hidden replies, or a plain heading once they are visible. It offers no way to hide them again.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { UnhideIcon } from './UnhideIcon';

/**
 * Shared by both states, so the row keeps its minimum height and padding when the button turns
 * into the heading.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, paddingHorizontal: sizes.s4 },
});

/** Reveals the replies that the backend hides, then serves as their heading. */
export const HiddenRepliesHeader = ({
  hiddenRepliesVisible,
  showHiddenReplies,
}: {
  hiddenRepliesVisible: boolean;
  showHiddenReplies: () => void;
}) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useTrackEvent();
  // The heading is not pressable, so the event below cannot be sent once the replies are showing.
  if (hiddenRepliesVisible) {
    return (
      <View style={[styles.row, atoms.borderB]}>
        <Text2 color="muted" accessibilityRole="header">
          More replies
        </Text2>
      </View>
    );
  }
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => {
        trackEvent(SharedAmpEvent.ClickShowHiddenReplies);
        showHiddenReplies();
      }}
      style={({ pressed }) => [styles.row, atoms.borderB, pressed && { backgroundColor: colors.bgHover }]}
    >
      <UnhideIcon color={colors.textMuted} />
      <Text2 color="muted">Show more replies</Text2>
    </Pressable>
  );
};
