import { StyleSheet, View } from 'react-native';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';

/** The play icon centred on a still image. */
export const PlaySymbol = ({ diameter }: { diameter: number }) => {
  const { colors } = useTheme();
  const disc = {
    width: diameter,
    height: diameter,
    borderRadius: diameter / 2,
    backgroundColor: colors.bgDirectQuibsImagePreview,
  };
  return (
    <View style={[styles.centred, disc]}>
      <Ionicons name="play" size={diameter / 2} color={colors.textLight} style={styles.triangle} />
    </View>
  );
};

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  // Optical centring: the triangle's centre of mass is left of its middle.
  triangle: { left: '4%' },
});
