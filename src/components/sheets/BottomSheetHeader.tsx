import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';

export const BottomSheetHeader = ({
  title,
  Icon,
  iconBgColor,
}: {
  title: string;
  Icon?: ComponentType<{ size?: number; color?: string }>;
  /** "purple" or a colour. */
  iconBgColor?: string;
}) => {
  const { colors } = useTheme();
  return (
    <View style={styles.header}>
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
          <Icon size={16} color={iconBgColor ? colors.bgActionPrimary : colors.textDefault} />
        </View>
      )}
      <Text2 accessibilityRole="header" size="xl" weight="semibold" style={styles.title}>
        {title}
      </Text2>
    </View>
  );
};

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 16 },
  badge: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  title: { flexShrink: 1 },
});
