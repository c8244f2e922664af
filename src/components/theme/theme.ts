import { Platform, StyleSheet } from 'react-native';
import { type Colors, darkColors, lightColors } from './colors';
import { hairlineBorderWidth, sizes } from './sizes';
import { typeScale } from './typeScale';

const sharedStyles = StyleSheet.create({
  flex1: { flex: 1 },

  roundedSm: { borderRadius: 4 },
  rounded: { borderRadius: 8 },
  roundedLg: { borderRadius: 12 },

  opacity75: { opacity: 0.75 },
  shadow: { boxShadow: '0 2px 8px rgba(0, 0, 0, 0.15)' },
  shadowHeavy: { boxShadow: '0 6px 16px rgba(0, 0, 0, 0.3)' },

  textXs: typeScale.xs,
  textLg: typeScale.lg,

  fontRegular: { fontWeight: '400' },
  fontSemibold: { fontWeight: '600' },
  fontMono: {
    fontFamily: Platform.select({ ios: 'Menlo', android: 'monospace', default: 'ui-monospace, monospace' }),
  },
});

const makeTheme = (dark: boolean, colors: Colors) => ({
  dark,
  colors,
  sizes,
  atoms: {
    ...sharedStyles,
    ...StyleSheet.create({
      border: { borderWidth: hairlineBorderWidth, borderColor: colors.borderDefault },
      borderT: { borderTopWidth: hairlineBorderWidth, borderColor: colors.borderDefault },
      borderB: { borderBottomWidth: hairlineBorderWidth, borderColor: colors.borderDefault },

      colorDefault: { color: colors.textDefault },
      colorMuted: { color: colors.textMuted },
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

// One constant object per scheme, so that consumers re-render only when the scheme changes.
export const lightTheme: Theme = makeTheme(false, lightColors);
export const darkTheme: Theme = makeTheme(true, darkColors);
