/*
 * Draws the landing backdrop in two layers: circles of light centred on the screen, and hills
 * along the bottom edge drawn over them. Both take their tint from the theme, so they change with
 * dark mode. The whole view ignores touches and is hidden from screen readers.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

const size = 840;
/**
 * The largest radius is half of size, 840 / 2 = 420, so that circle just touches the edges of the
 * drawing.
 */
const radii = [420, 326, 248, 184, 130, 86];

/** From back to front, in a 390×180 view box. */
const hills = [
  { id: 'far', crest: 'M0 55C90 0 190 0 270 32C320 52 360 52 390 42V180H0Z', opacity: 0.2 },
  { id: 'near', crest: 'M0 120C60 120 130 120 210 88C280 60 340 60 390 78V180H0Z', opacity: 0.3 },
];

const useTint = () => {
  const { dark, colors } = useTheme();
  return dark ? colors.textLink : colors.actionPrimary;
};

/**
 * The gradient is measured on each circle's own box. The largest one fades out 0.6 × 840 = 504
 * below its top, the smallest 0.6 × 172, about 103, below its own. The circles overlap, so their
 * faint tints add up towards the middle.
 */
const Light = () => {
  const tint = useTint();
  return (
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
  );
};

/**
 * The crest is filled twice: first with the opaque background, which covers the light and the hill
 * behind, then with the fading tint. The id must be unique, since the fill refers to the gradient
 * by it.
 */
const Hill = ({ id, crest, opacity }: (typeof hills)[number]) => {
  const tint = useTint();
  const { colors } = useTheme();
  return (
    <>
      <Defs>
        <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={tint} stopOpacity={opacity} />
          <Stop offset="1" stopColor={tint} stopOpacity={0} />
        </LinearGradient>
      </Defs>
      <Path d={crest} fill={colors.bgAppStart} />
      <Path d={crest} fill={`url(#${id})`} />
    </>
  );
};

/** The landing backdrop: a sunrise glow behind the logo, and misty hills below. */
export const Dawn = () => (
  <View style={[StyleSheet.absoluteFill, styles.sky]} aria-hidden>
    <View style={styles.light}>
      <Light />
    </View>
    <View style={styles.land}>
      <Svg width="100%" height="100%" viewBox="0 0 390 180" preserveAspectRatio="none">
        {hills.map(hill => (
          <Hill key={hill.id} {...hill} />
        ))}
      </Svg>
    </View>
  </View>
);

/**
 * The light keeps its full 840 on a narrower screen because it may not shrink, and the sky crops
 * the overflow.
 */
const styles = StyleSheet.create({
  sky: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', pointerEvents: 'none' },
  light: { width: size, height: size, flexShrink: 0 },
  land: { position: 'absolute', bottom: 0, width: '100%', height: '26%' },
});
