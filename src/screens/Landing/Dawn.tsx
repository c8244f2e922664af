/*
 * Draws a decorative backdrop of concentric circles, tinted by the theme and hidden from screen
 * readers and touches.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, LinearGradient, Stop } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * Twice the largest radius, 2 × 420, so the outer circle just touches the edges of the drawing.
 */
const size = 840;
/**
 * The radii double as React keys, so they must differ. The translucent circles overlap, which
 * makes the tint stronger where more of them lie.
 */
const radii = [420, 326, 248, 184, 130, 86];

/** The morning that the lark sings in: rounds of light that rise behind it and fade towards the ground. */
export const Dawn = () => {
  const { dark, colors } = useTheme();
  const tint = dark ? colors.textLink : colors.actionPrimary;
  return (
    <View style={[StyleSheet.absoluteFill, styles.sky]} aria-hidden>
      <View style={styles.light}>
        <Svg width={size} height={size}>
          <Defs>
            <LinearGradient id="light" x1="0" y1="0" x2="0" y2="1">
              <Stop offset="0" stopColor={tint} stopOpacity={0.13} />
              <Stop offset="0.6" stopColor={tint} stopOpacity={0} />
            </LinearGradient>
          </Defs>
          {radii.map(radius => (
            <Circle key={radius} cx="50%" cy="50%" r={radius} fill="url(#light)" />
          ))}
        </Svg>
      </View>
    </View>
  );
};

/**
 * `flexShrink: 0` keeps the square whole on narrow screens, where `overflow` crops it evenly
 * around the centre.
 */
const styles = StyleSheet.create({
  sky: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', pointerEvents: 'none' },
  light: { width: size, height: size, flexShrink: 0 },
});
