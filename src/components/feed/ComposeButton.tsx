import { StyleSheet, View } from 'react-native';
import { AnimatedPressableCircle } from '@/components/buttons/AnimatedPressableCircle';
import { useHaptics } from '@/components/buttons/useHaptics';
import { Octicons } from '@/components/glyphs/glyphSets';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import type { QuibComposerIntent } from '@/routing/routes';
import { useNavigate } from '@/routing/useNavigationMethods';

const styles = StyleSheet.create({ corner: { position: 'absolute', right: sizes.s4, bottom: sizes.s4 } });

/** Keeps a failed feed's "Try again" clear of the button. */
export const aboveComposeButton = { paddingBottom: sizes.s22 };

type ComposeButtonProps = {
  /** What the quib begins with. */
  intent?: Partial<QuibComposerIntent>;
  onPressIn?: () => void;
};

/** Floats over a screen's corner and opens the composer. */
export const ComposeButton = ({ intent, onPressIn }: ComposeButtonProps) => {
  const { colors } = useTheme();
  const { triggerImpactAsync } = useHaptics();
  const navigate = useNavigate();
  const compose = () => {
    void triggerImpactAsync();
    navigate('CreateQuib', intent ? createQuibParamsWithIntent(intent) : {});
  };
  return (
    <View style={styles.corner}>
      <ClearOfToasts />
      <AnimatedPressableCircle accessibilityLabel="New quib" onPressIn={onPressIn} onPress={compose}>
        <Octicons name="pencil" size={24} color={colors.textLight} />
      </AnimatedPressableCircle>
    </View>
  );
};
