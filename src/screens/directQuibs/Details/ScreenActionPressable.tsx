/*
 * Draws an equally wide tile with an icon above a short title, meant to sit beside others in a
 * row. The variant colours the title and the built-in icon, and the loading flag replaces the icon
 * with a spinner. The remaining props, onPress and loading, go straight to Press.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { type OcticonName, Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type ScreenActionPressableProps = {
  title: string;
  onPress: () => unknown;
  variant?: 'default' | 'danger';
  loading?: boolean;
  iconName?: OcticonName;
  /**
   * Takes the place of iconName when both are given. It is rendered as it comes, so the variant's
   * colour doesn't reach it, and it gives way to the spinner during loading.
   */
  iconElement?: ReactNode;
};

/** One tile of a row of actions. */
export const ScreenActionPressable = ({
  title,
  variant = 'default',
  iconName = '',
  iconElement,
  ...props
}: ScreenActionPressableProps) => {
  const { colors, atoms } = useTheme();
  const color = variant === 'danger' ? colors.textDanger : colors.textDefault;
  return (
    <Press
      {...props}
      accessibilityLabel={title}
      style={[styles.tile, atoms.roundedLg, { backgroundColor: colors.bgElevated }]}
      pressedStyle={atoms.opacity75}
    >
      <View style={styles.icon}>
        {props.loading ? (
          <LoadingIndicator />
        ) : (
          (iconElement ?? <Octicons name={iconName} size={18} color={color} />)
        )}
      </View>
      <Text2 size="xs" weight="medium" color={variant} numberOfLines={1}>
        {title}
      </Text2>
    </Press>
  );
};

const styles = StyleSheet.create({
  tile: { flex: 1, height: 68, alignItems: 'center', justifyContent: 'center', gap: sizes.s1 },
  icon: { height: 26, justifyContent: 'center' },
});
