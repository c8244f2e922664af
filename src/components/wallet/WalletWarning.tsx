/*
 * Shows a warning text beside an icon in a yellow box, with the alert role so that assistive
 * technology can announce it.
 */
import { StyleSheet, View } from 'react-native';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

export const WalletWarning = ({ text }: { text: string }) => {
  const { colors } = useTheme();
  return (
    <View role="alert" style={[styles.box, { backgroundColor: colors.bgLightYellow }]}>
      <Ionicons name="alert-circle-outline" size={20} color={colors.textWarn} />
      <Text2 size="sm" color="warn" style={styles.text}>
        {text}
      </Text2>
    </View>
  );
};

/**
 * The text takes the width left beside the icon and wraps there instead of running out of the box.
 */
const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, padding: sizes.s3, borderRadius: 12 },
  text: { flex: 1 },
});
