import { HeaderBackButton } from '@react-navigation/elements';
import { Platform, StyleSheet } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useGoBack } from '@/routing/useNavigationMethods';
import { HeaderIcon } from './HeaderIcon';

const styles = StyleSheet.create({ back: { marginLeft: sizes.s1 } });

/** The native back button, with a larger replacement in browsers, where the default is too small to hit. */
export const BackButton = () => {
  const { colors } = useTheme();
  const goBack = useGoBack();
  return Platform.OS === 'web' ? (
    <HeaderIcon name="arrow-back" label="Back" onPress={goBack} style={styles.back} />
  ) : (
    <HeaderBackButton displayMode="minimal" tintColor={colors.navHeaderTint} onPress={goBack} />
  );
};
