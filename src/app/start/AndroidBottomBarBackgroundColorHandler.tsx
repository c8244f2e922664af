import { NavigationBar } from 'expo-navigation-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { type PropsWithChildren, useEffect } from 'react';
import { Platform } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';

/** The system navigation bar is transparent, so it shows the window's background colour. */
export const AndroidBottomBarBackgroundColorHandler = ({ children }: PropsWithChildren) => {
  const { dark, colors } = useTheme();
  useEffect(() => {
    if (Platform.OS !== 'android') return;
    setBackgroundColorAsync(colors.bgNavBar).catch(trackError);
    // The style names the colour of the buttons, not that of the bar.
    NavigationBar.setStyle(dark ? 'light' : 'dark');
  }, [dark, colors.bgNavBar]);
  return children;
};
