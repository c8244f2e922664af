import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { useSheet } from './CurrentSheet';

/** A sheet's title and close button. */
export const BottomSheetHeader = ({
  title,
  Icon,
  iconSize = 16,
  iconColor,
  iconBgColor,
}: {
  title: string;
  Icon?: ComponentType<{ size?: number; color?: string }>;
  iconSize?: number;
  iconColor?: string;
  /** "purple" or a colour. */
  iconBgColor?: string;
}) => {
  const { colors } = useTheme();
  const { close } = useSheet();
  return (
    <View style={styles.header}>
      <ClearOfToasts />
      {Icon && (
        <View
          style={[
            styles.badge,
            {
              backgroundColor:
                iconBgColor === 'purple' ? colors.bgSheetBadge : (iconBgColor ?? colors.bgMuted),
            },
          ]}
        >
          <Icon
            size={iconSize}
            color={iconColor ?? (iconBgColor ? colors.bgActionPrimary : colors.textDefault)}
          />
        </View>
      )}
      <Text2 accessibilityRole="header" size="xl" weight="semibold" style={styles.title}>
        {title}
      </Text2>
      <Press
        accessibilityLabel="Close"
        onPress={() => close()}
        style={[styles.badge, { backgroundColor: colors.bgMuted }]}
      >
        <Octicons name="x" size={16} color={colors.textMuted} />
      </Press>
    </View>
  );
};

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, marginBottom: sizes.s4 },
  badge: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1 },
});
