import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

export type HeaderListItemProps = { Icon: ComponentType<{ size: number; color: string }>; title: string };

export const HeaderListItem = ({ Icon, title }: HeaderListItemProps) => {
  const { colors } = useTheme();
  return (
    <View style={styles.row}>
      <Icon size={16} color={colors.textMuted} />
      <Text2 color="muted" weight="medium" accessibilityRole="header">
        {title}
      </Text2>
    </View>
  );
};

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    paddingHorizontal: sizes.s4,
    paddingTop: sizes.s4,
    paddingBottom: sizes.s1,
  },
});
