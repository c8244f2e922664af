/*
 * Draws an action's icon centred on a square whose size, glyph and frame come from a table of
 * looks. The outlined look has a border where the others have a muted fill.
 */
import { StyleSheet, View } from 'react-native';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';

const looks = {
  small: { side: 32, glyph: 16, isOutlined: false },
  outlined: { side: 42, glyph: 24, isOutlined: true },
  large: { side: 64, glyph: 28, isOutlined: false },
};

/** An action's icon on a rounded square; empty without an icon. */
export const ActionTile = ({ icon, look }: { icon?: string; look: keyof typeof looks }) => {
  const { colors, atoms } = useTheme();
  // The corner radius follows the side, so a new look needs no radius of its own: 32 gives 8 and
  // 64 gives 16.
  const { side, glyph, isOutlined } = looks[look];
  return (
    <View
      style={[
        styles.tile,
        { width: side, height: side, borderRadius: side / 4 },
        isOutlined ? atoms.border : { backgroundColor: colors.bgMuted },
      ]}
    >
      {!!icon && <Octicons name={icon} size={glyph} />}
    </View>
  );
};

const styles = StyleSheet.create({ tile: { alignItems: 'center', justifyContent: 'center' } });
