import { Platform, Switch as PlatformSwitch, type SwitchProps } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';

/** The platform's on/off switch in the theme's colours. */
export const Switch = ({ newColors = false, ...props }: SwitchProps & { newColors?: boolean }) => {
  const { colors } = useTheme();
  const thumb = newColors ? colors.textLight : colors.switchThumb;
  // Browsers take the colour of an enabled switch's thumb from a prop of their own.
  const browserColors = Platform.OS === 'web' && { activeThumbColor: thumb };
  return (
    <PlatformSwitch
      {...props}
      {...browserColors}
      ios_backgroundColor={newColors ? colors.bgHover : colors.switchIosBackground}
      thumbColor={thumb}
      trackColor={
        newColors
          ? { false: colors.bgHover, true: colors.actionPrimary }
          : { false: colors.switchFalseTrack, true: colors.switchTrueTrack }
      }
    />
  );
};
