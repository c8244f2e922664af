/*
 * A text styled by named props instead of raw values. Names become theme colours and font weights
 * here, and the base text picks the font from the resulting style.
 */
import type { TextStyle } from 'react-native';
import type { ColorToken } from '@/components/theme/colors';
import { useTheme } from '@/components/theme/ThemeProvider';
import { type TextSize, typeScale } from '@/components/theme/typeScale';
import { Text, type TextProps } from './Text';

/**
 * `satisfies` checks each token against the theme but keeps the literal keys, from which the
 * `color` prop gets its type.
 */
const colorTokens = {
  default: 'textDefault',
  muted: 'textMuted',
  faint: 'textFaint',
  inverted: 'textInverted',
  danger: 'textDanger',
  success: 'textSuccess',
  primary: 'textAction',
  light: 'textLight',
  warn: 'textWarn',
} satisfies Record<string, ColorToken>;

const weights = { regular: '400', medium: '500', semibold: '600', bold: '700' } satisfies Record<
  string,
  TextStyle['fontWeight']
>;

type Text2Props = TextProps & {
  color?: keyof typeof colorTokens;
  size?: TextSize;
  weight?: keyof typeof weights;
  align?: TextStyle['textAlign'];
};

export const Text2 = ({
  color = 'default',
  size = 'base',
  weight = 'regular',
  align,
  style,
  ...props
}: Text2Props) => {
  const { colors } = useTheme();
  const own = {
    color: colors[colorTokens[color]],
    fontWeight: weights[weight],
    textAlign: align,
    // Where a column centres its children, browsers widen a text to its longest word.
    maxWidth: align === 'center' ? ('100%' as const) : undefined,
  };
  // Later entries win: the weight prop overrides that of the size, and the caller's style
  // overrides both.
  return <Text {...props} style={[typeScale[size], own, style]} />;
};
