import { HeaderBackButton } from '@react-navigation/elements';
import { Platform } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useGoBack } from '@/routing/useNavigationMethods';
import { HeaderIcon } from './HeaderIcon';

/** The native back button, with a larger replacement in browsers, where the default is too small to hit. */
export const BackButton = () => {
  const { colors } = useTheme();
  const goBack = useGoBack();
  return Platform.OS === 'web' ? (
    <HeaderIcon name="chevron-back" label="Back" onPress={goBack} />
  ) : (
    <HeaderBackButton
      displayMode="minimal"
      tintColor={colors.navHeaderTint}
      onPress={goBack}
      // The margins on Android would take the room of the title beside it.
      style={{ marginHorizontal: 0 }}
    />
  );
};
