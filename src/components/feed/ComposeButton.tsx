import { StyleSheet, View } from 'react-native';
import { AnimatedPressableCircle } from '@/components/buttons/AnimatedPressableCircle';
import { useHaptics } from '@/components/buttons/useHaptics';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { useNavigate } from '@/routing/useNavigationMethods';

const styles = StyleSheet.create({ corner: { position: 'absolute', right: 16, bottom: 16 } });

/** Floats over a feed and opens the composer, in the given channel if any. */
export const ComposeButton = ({ channelKey }: { channelKey?: string }) => {
  const { colors } = useTheme();
  const { triggerImpactAsync } = useHaptics();
  const navigate = useNavigate();
  const compose = () => {
    void triggerImpactAsync();
    navigate('CreateQuib', channelKey ? createQuibParamsWithIntent({ channelKey }) : {});
  };
  return (
    <View style={styles.corner}>
      <AnimatedPressableCircle background="active" accessibilityLabel="New quib" onPress={compose}>
        <Octicons name="pencil" size={24} color={colors.textLight} />
      </AnimatedPressableCircle>
    </View>
  );
};
