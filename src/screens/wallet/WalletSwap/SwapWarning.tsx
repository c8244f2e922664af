/*
 * Draws a yellow box with an info icon and a warning text, marked as an alert for assistive
 * technology.
 */
import { StyleSheet, View } from 'react-native';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * Without `maxLines` no limit is passed on to the text, so it may wrap over as many lines as it
 * needs.
 */
export const SwapWarning = ({ text, maxLines }: { text?: string; maxLines?: number }) => {
  const { colors } = useTheme();
  return (
    <View role="alert" style={[styles.box, { backgroundColor: colors.bgLightYellow }]}>
      <Octicons name="info" size={16} color={colors.textWarn} />
      <Text2 size="sm" color="warn" numberOfLines={maxLines} style={styles.text}>
        {text}
      </Text2>
    </View>
  );
};

/**
 * The text takes the width beside the icon, so a long one wraps inside the box.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    padding: sizes.s3,
    marginBottom: sizes.s1,
    borderRadius: 12,
  },
  text: { flex: 1 },
});
