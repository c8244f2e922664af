/*
 * Draws a small rounded bar in the theme's border colour, centred in a strip of fixed height.
 */
import { StyleSheet, View } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * Also sets the strip's height in the styles below, so importers stay in step with it.
 */
export const sheetHandleHeight = 20;

export const SheetHandle = () => {
  const { colors } = useTheme();
  return (
    <View style={styles.area}>
      <View style={[styles.handle, { backgroundColor: colors.borderDefault }]} />
    </View>
  );
};

const styles = StyleSheet.create({
  area: { height: sheetHandleHeight, alignItems: 'center', justifyContent: 'center' },
  handle: { width: 36, height: 4, borderRadius: 2 },
});
