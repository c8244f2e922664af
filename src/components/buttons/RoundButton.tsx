import { StyleSheet, View } from 'react-native';
import { type OcticonName, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Press } from './Press';

type RoundButtonProps = { icon: OcticonName; title: string; onPress: () => unknown };

/** A round button with its title below, for the ways to share something. */
export const RoundButton = ({ icon, title, onPress }: RoundButtonProps) => {
  const { colors } = useTheme();
  return (
    <Press accessibilityLabel={title} withHaptic onPress={onPress} style={styles.button}>
      <View style={[styles.circle, { backgroundColor: colors.bgMuted }]}>
        <Octicons name={icon} size={20} />
      </View>
      <Text2 size="xs" color="muted">
        {title}
      </Text2>
    </Press>
  );
};

const styles = StyleSheet.create({
  button: { alignItems: 'center', gap: 6, minWidth: 64 },
  circle: { width: 52, height: 52, borderRadius: 26, alignItems: 'center', justifyContent: 'center' },
});
