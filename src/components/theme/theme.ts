import { Platform, StyleSheet } from 'react-native';
import { type Colors, darkColors, lightColors } from './colors';
import { forEachStep, hairlineBorderWidth, sizes } from './sizes';
import { typeScale } from './typeScale';

// Some five hundred, of which few are used: in a browser each style of a sheet costs the start a rule.
const spacings = {
  ...forEachStep('w', width => ({ width })),
  ...forEachStep('h', height => ({ height })),
  ...forEachStep('m', margin => ({ margin })),
  ...forEachStep('mT', marginTop => ({ marginTop })),
  ...forEachStep('mB', marginBottom => ({ marginBottom })),
  ...forEachStep('mL', marginLeft => ({ marginLeft })),
  ...forEachStep('mR', marginRight => ({ marginRight })),
  ...forEachStep('p', padding => ({ padding })),
  ...forEachStep('pT', paddingTop => ({ paddingTop })),
  ...forEachStep('pB', paddingBottom => ({ paddingBottom })),
  ...forEachStep('pL', paddingLeft => ({ paddingLeft })),
  ...forEachStep('pR', paddingRight => ({ paddingRight })),
};

const sharedStyles = StyleSheet.create({
  flex1: { flex: 1 },
  relative: { position: 'relative' },
  absolute: { position: 'absolute' },

  roundedSm: { borderRadius: 4 },
  rounded: { borderRadius: 8 },
  roundedLg: { borderRadius: 12 },
  roundedFull: { borderRadius: 9999 },
  directQuibsRoundedFull: { borderRadius: 8 },

  opacity75: { opacity: 0.75 },
  shadow: { boxShadow: '0 2px 8px rgba(0, 0, 0, 0.15)' },
  shadowHeavy: { boxShadow: '0 6px 16px rgba(0, 0, 0, 0.3)' },

  text2xs: typeScale['2xs'],
  textXs: typeScale.xs,
  textSm: typeScale.sm,
  textBase: typeScale.base,
  textLg: typeScale.lg,
  textXl: typeScale.xl,
  text2xl: typeScale['2xl'],
  text3xl: typeScale['3xl'],
  text4xl: typeScale['4xl'],
  text5xl: typeScale['5xl'],

  fontRegular: { fontWeight: '400' },
  fontMedium: { fontWeight: '500' },
  fontSemibold: { fontWeight: '600' },
  fontBold: { fontWeight: '700' },
  fontMono: {
    fontFamily: Platform.select({ ios: 'Menlo', android: 'monospace', default: 'ui-monospace, monospace' }),
  },
});

const makeTheme = (dark: boolean, colors: Colors) => ({
  dark,
  colors,
  sizes,
  styles: {
    ...spacings,
    ...sharedStyles,
    ...StyleSheet.create({
      border: { borderWidth: hairlineBorderWidth, borderColor: colors.borderDefault },
      borderT: { borderTopWidth: hairlineBorderWidth, borderColor: colors.borderDefault },
      borderB: { borderBottomWidth: hairlineBorderWidth, borderColor: colors.borderDefault },
      borderL: { borderLeftWidth: hairlineBorderWidth, borderColor: colors.borderDefault },
      borderB2: { borderBottomWidth: 2, borderColor: colors.borderDefault },

      colorDefault: { color: colors.textDefault },
      colorMuted: { color: colors.textMuted },
      colorFaint: { color: colors.textFaint },
      colorLight: { color: colors.textLight },
      colorLink: { color: colors.textLink },
    }),
  },
  navigation: {
    primary: colors.actionPrimary,
    background: colors.bgAppStart,
    card: colors.bgNavBar,
    text: colors.textDefault,
    border: colors.borderDefault,
    notification: colors.actionPrimary,
  },
});

export type Theme = Readonly<ReturnType<typeof makeTheme>>;

// One object for each scheme, for as long as the app runs: a reader redraws when the scheme changes and at no
// other time.
export const lightTheme: Theme = makeTheme(false, lightColors);
export const darkTheme: Theme = makeTheme(true, darkColors);
