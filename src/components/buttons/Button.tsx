import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { type OcticonName, Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text } from '@/components/text/Text';
import type { ColorToken } from '@/components/theme/colors';
import { hairlineBorderWidth, sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { typeScale } from '@/components/theme/typeScale';
import { Press } from './Press';

type Look = { fill?: ColorToken; text: ColorToken; bordered?: boolean };

const looks = {
  primary: { fill: 'actionPrimary', text: 'textLight' },
  normal: { fill: 'bgAction', text: 'textLight' },
  muted: { fill: 'bgMuted', text: 'textDefault', bordered: true },
  mutedSecondary: { text: 'textMuted' },
  mutedDanger: { fill: 'bgMuted', text: 'textDanger' },
  inverted: { fill: 'textDefault', text: 'bgAppStart' },
  danger: { fill: 'actionDanger', text: 'textLight' },
  dangerSecondary: { fill: 'bgLightRed', text: 'textDanger' },
  translucentWhite: { fill: 'bgTranslucentWhite', text: 'textLight' },
} satisfies Record<string, Look>;

const weights = { normal: '400', semibold: '600', bold: '700' } as const;

const measures = {
  xs: {
    text: typeScale.sm,
    weight: 'normal',
    paddingHorizontal: 10,
    paddingVertical: sizes.s1,
    borderRadius: 8,
  },
  sm: {
    text: typeScale.sm,
    weight: 'semibold',
    paddingHorizontal: sizes.s3,
    paddingVertical: 6,
    borderRadius: 12,
  },
  md: {
    text: typeScale.base,
    weight: 'semibold',
    paddingHorizontal: sizes.s4,
    paddingVertical: 9,
    borderRadius: 12,
  },
} as const;

type ButtonProps = {
  title?: string;
  onPress?: () => unknown;
  onDisabledPress?: () => unknown;
  size?: keyof typeof measures;
  variant?: keyof typeof looks;
  fontWeight?: keyof typeof weights;
  icon?: ReactNode;
  octiconName?: OcticonName;
  iconRight?: OcticonName;
  minWidth?: number;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  loading?: boolean;
  disabled?: boolean;
  accessibilityLabel?: string;
};

/** An older button, for the small actions of rows, cards and banners. Everything else uses `ButtonV2`. */
export const Button = ({
  title,
  size = 'md',
  variant = 'primary',
  fontWeight,
  icon,
  octiconName,
  iconRight,
  minWidth,
  style,
  textStyle,
  loading = false,
  disabled = false,
  ...props
}: ButtonProps) => {
  const { colors } = useTheme();
  const look: Look = looks[variant];
  const { text, weight, ...box } = measures[size];
  const color = colors[look.text];
  const iconSize = title ? 12 : 16;
  return (
    <Press
      accessibilityLabel={title}
      {...props}
      loading={loading}
      disabled={disabled}
      withHaptic
      style={[
        styles.button,
        box,
        { minWidth },
        look.fill && { backgroundColor: colors[look.fill] },
        look.bordered && {
          borderWidth: hairlineBorderWidth,
          borderColor: colors.borderDefault,
        },
        disabled && styles.dimmed,
        style,
      ]}
    >
      <View style={[styles.content, loading && styles.hidden]}>
        {icon}
        {octiconName && <Octicons name={octiconName} size={iconSize} color={color} />}
        {title && (
          <Text
            numberOfLines={1}
            style={[text, styles.title, { color, fontWeight: weights[fontWeight ?? weight] }, textStyle]}
          >
            {title}
          </Text>
        )}
        {iconRight && <Octicons name={iconRight} size={iconSize} color={color} />}
      </View>
      {loading && <LoadingIndicator color={color} style={StyleSheet.absoluteFill} />}
    </Press>
  );
};

const styles = StyleSheet.create({
  button: { minHeight: 32, alignItems: 'center', justifyContent: 'center' },
  content: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  // Invisible but still laid out, so the button keeps its width while loading.
  hidden: { opacity: 0 },
  title: { flexShrink: 1, textAlign: 'center' },
  dimmed: { opacity: 0.5 },
});
