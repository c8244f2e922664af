/*
 * Draws two kinds of user badge: a pill with an optional icon and label, and a circle that holds
 * just an icon. Both take their colours from one hook, which resolves the colour name against the
 * current theme and returns a background for each shape.
 */
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { IconProps } from './icons';

type BadgeAppearance = { color: 'primary' | 'secondary'; size?: 'xs' };

const secondaryBackground = { light: '#EFEFEF', dark: '#2E2835' };

/**
 * For 'secondary' the pill and the circle share a background, and the theme only switches between
 * its light and dark shade.
 */
const useBadgeColors = (color: BadgeAppearance['color']) => {
  const { dark, colors } = useTheme();
  const secondary = dark ? secondaryBackground.dark : secondaryBackground.light;
  if (color === 'secondary') {
    return { foreground: colors.textMuted, pill: secondary, circle: secondary };
  }
  // The shapes differ for 'primary' in the dark theme: the pill stays light purple while the
  // circle takes the dark secondary shade.
  return {
    foreground: dark ? colors.textLight : colors.textLinkFigma,
    pill: colors.bgLightPurple,
    circle: dark ? secondary : colors.bgLightPurple,
  };
};

/** A small pill that labels a user. */
export const Badge = ({
  label,
  color,
  Icon,
}: BadgeAppearance & { label?: string; Icon?: ComponentType<IconProps> }) => {
  const { foreground, pill } = useBadgeColors(color);
  // The icon and the label are each optional. An empty label renders no text element.
  return (
    <View style={[styles.pill, { backgroundColor: pill }]}>
      {Icon && <Icon size={12} color={foreground} />}
      {label ? (
        <Text2 size="xs" weight="medium" style={{ color: foreground }}>
          {label}
        </Text2>
      ) : null}
    </View>
  );
};

/**
 * The icon is required here, since the circle has no room for a label.
 */
export const IconBadge = ({ color, Icon }: BadgeAppearance & { Icon: ComponentType<IconProps> }) => {
  const { foreground, circle } = useBadgeColors(color);
  return (
    <View style={[styles.circle, { backgroundColor: circle }]}>
      <Icon size={10} color={foreground} />
    </View>
  );
};

/**
 * Each radius is half the height, 10 of 20 and 9 of 18, which gives the pill its round ends and
 * makes the other shape a full circle.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s1,
    minHeight: 20,
    paddingHorizontal: sizes.s2,
    paddingVertical: 2,
    borderRadius: 10,
  },
  circle: { width: 18, height: 18, borderRadius: 9, alignItems: 'center', justifyContent: 'center' },
});
