/*
 * Draws a pill-shaped tab. `Pill` is the bare control, and `PillTab` adds haptic feedback and a
 * gap after it. `makePillTab` fixes the name and the dot in advance, which leaves only the active
 * state and the press handler to pass in.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { useHaptics } from '@/components/buttons/useHaptics';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

export type TabProps = { isActive: boolean; onPress: () => void };
type PillContent = { name: string; redDot?: boolean };

/**
 * Brings a pill of the minimum height to 6 + 32 + 6 = 44 points of touch height.
 */
const touchMargin = { top: 6, bottom: 6 };

/**
 * The dot is purely visual, so the accessibility label says "new" in its place. Only an inactive
 * pill changes its background while pressed.
 */
export const Pill = ({ name, redDot, isActive, onPress }: PillContent & TabProps) => {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="tab"
      aria-selected={isActive}
      accessibilityLabel={redDot ? `${name}, new` : name}
      hitSlop={touchMargin}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        isActive
          ? { backgroundColor: colors.bgPillTabActive, borderColor: colors.borderPillTabActive }
          : { backgroundColor: pressed ? colors.bgPillActive : undefined, borderColor: colors.borderPillTab },
      ]}
    >
      <Text2
        weight="semibold"
        numberOfLines={1}
        style={[styles.name, { color: isActive ? colors.textPillTabActive : colors.textPillTab }]}
      >
        {name}
      </Text2>
      {redDot && (
        <View
          style={[styles.dot, { backgroundColor: colors.actionPrimary, borderColor: colors.bgAppStart }]}
        />
      )}
    </Pressable>
  );
};

export const PillTab = ({
  noPadding,
  onPress,
  ...pill
}: PillContent & TabProps & { noPadding?: boolean }) => {
  const { triggerImpactAsync } = useHaptics();
  const press = () => {
    // Not awaited, so `onPress` runs without waiting for the haptics.
    void triggerImpactAsync();
    onPress();
  };
  // The gap belongs to the wrapper, so it neither widens the pill nor responds to touches.
  return (
    <View style={!noPadding && styles.gap}>
      <Pill {...pill} onPress={press} />
    </View>
  );
};

/** Each call returns a new component type, so keep the result between renders. */
export const makePillTab = (content: PillContent) => (props: TabProps) => <PillTab {...content} {...props} />;

/**
 * The dot reaches 4 points beyond the pill's top and right edges, so a container that clips needs
 * that much room. Its border has the app's background colour, which sets it off from the pill.
 */
const styles = StyleSheet.create({
  gap: { paddingRight: sizes.s3 },
  pill: {
    minHeight: 32,
    minWidth: 80,
    paddingHorizontal: sizes.s4,
    borderWidth: 1,
    borderRadius: 50,
    alignItems: 'center',
    justifyContent: 'center',
  },
  name: { lineHeight: 24 },
  dot: { position: 'absolute', top: -4, right: -4, width: 12, height: 12, borderRadius: 6, borderWidth: 2 },
});
