/*
 * Shows a drawn pair of speech bubbles above a line of text, for an inbox with nothing in it. The
 * drawing takes its colours from the theme and is hidden from screen readers, which leaves the
 * text to carry the meaning.
 */
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Circle, Path, Svg } from '@/platform/svg';

const Illustration = () => {
  const { colors } = useTheme();
  const bubble = { stroke: colors.borderActionPrimary, strokeWidth: 3, strokeLinejoin: 'round' } as const;
  // Later shapes paint over earlier ones, so the order sets the depth: disc, back bubble, front
  // bubble, dots. The front bubble spans x 40 to 112, which puts its middle at 76, the x of the
  // second dot.
  return (
    <Svg width={178} height={178} viewBox="0 0 178 178" aria-hidden>
      <Circle cx={89} cy={89} r={80} fill={colors.bgLightPurple} />
      <Path
        {...bubble}
        d="M88 78h38a12 12 0 0 1 12 12v44l-14-12H88a12 12 0 0 1-12-12V90a12 12 0 0 1 12-12z"
        fill={colors.actionSecondary}
      />
      <Path
        {...bubble}
        d="M52 48h48a12 12 0 0 1 12 12v26a12 12 0 0 1-12 12H54l-14 12V60a12 12 0 0 1 12-12z"
        fill={colors.bgAppStart}
      />
      {[61, 76, 91].map(x => (
        <Circle key={x} cx={x} cy={73} r={4} fill={colors.borderActionPrimary} />
      ))}
    </Svg>
  );
};

export const EmptyDirectQuibsInbox = ({ text = 'No direct quibs' }: { text?: string }) => (
  <View style={styles.column}>
    <Illustration />
    <Text2 align="center">{text}</Text2>
  </View>
);

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: sizes.s5, padding: sizes.s5, paddingBottom: sizes.s7 },
});
