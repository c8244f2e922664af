import { useRoute } from '@react-navigation/native';
import { Platform } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePopToTop } from '@/routing/useNavigationMethods';
import { useHeader } from '@/state/Header';
import { HeaderIcon } from './HeaderIcon';

/** The close button at the left of a header; the screen can override its behaviour. */
export const HeaderCancelButton = () => {
  const { colors } = useTheme();
  const { disableCancel, onCancelPress } = useHeader().getHeaderOptions(useRoute().key);
  const popToTop = usePopToTop();
  return (
    <HeaderIcon
      name="close"
      label="Close"
      size={28}
      color={colors.textMuted}
      onPress={onCancelPress ?? popToTop}
      isDisabled={disableCancel}
      // Native headers add this margin themselves.
      style={{ marginLeft: Platform.OS === 'web' ? 4 : -8 }}
    />
  );
};
