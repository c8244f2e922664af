/*
 * Shows the state of an on-chain operation as a badge with a title, optional text and any
 * children. One table maps each state to its icon and colors, and the `state` prop takes its type
 * from that table's keys. The polite live region lets a screen reader announce a change of state.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * A new entry here extends the accepted states. An undefined icon selects the loading indicator,
 * and `as const` keeps the color names literal so that they can index the theme.
 */
const badges = {
  pending: { icon: undefined, fill: 'bgMuted', tint: 'textMuted' },
  completed: { icon: 'check', fill: 'bgLightGreen', tint: 'textSuccess' },
  failed: { icon: 'alert', fill: 'bgLightRed', tint: 'textDanger' },
} as const;

/**
 * An empty `text` counts as none: `!!` turns it into false, because React Native can't render a
 * bare string in a `View`. The caller's `style` comes last and overrides the default layout.
 */
type Props = { state: keyof typeof badges; title: string; text?: string; style?: StyleProp<ViewStyle> };

export const OnchainBadge = ({ state }: Pick<Props, 'state'>) => {
  const { colors } = useTheme();
  const { icon, fill, tint } = badges[state];
  return (
    <View style={[styles.badge, { backgroundColor: colors[fill] }]}>
      {icon ? <Octicons name={icon} size={32} color={colors[tint]} /> : <LoadingIndicator />}
    </View>
  );
};

/** The progress or outcome of something that the backend carries out on chain. */
export const OnchainStatus = ({ state, title, text, style, children }: PropsWithChildren<Props>) => (
  <View style={[styles.status, style]} aria-live="polite">
    <OnchainBadge state={state} />
    <Text2 size="2xl" weight="semibold" accessibilityRole="header">
      {title}
    </Text2>
    {!!text && (
      <Text2 color="muted" align="center">
        {text}
      </Text2>
    )}
    {children}
  </View>
);

const styles = StyleSheet.create({
  status: { alignItems: 'center', justifyContent: 'center', gap: sizes.s2 },
  badge: {
    width: 72,
    height: 72,
    borderRadius: 36,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: sizes.s2,
  },
});
