import { Platform, Switch as PlatformSwitch, type SwitchProps } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';

/** The platform's on/off switch in the theme's colours. */
export const Switch = (props: SwitchProps) => {
  const { colors } = useTheme();
  // Browsers take the colour of an enabled switch's thumb from a prop of their own.
  const browserColors = Platform.OS === 'web' && { activeThumbColor: colors.textLight };
  return (
    <PlatformSwitch
      {...props}
      {...browserColors}
      // On phones it would stay at the top of its row.
      style={{ alignSelf: 'auto' }}
      ios_backgroundColor={colors.bgHover}
      thumbColor={colors.textLight}
      trackColor={{ false: colors.bgHover, true: colors.actionPrimary }}
    />
  );
};
