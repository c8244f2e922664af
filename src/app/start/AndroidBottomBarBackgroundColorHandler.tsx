import { NavigationBar } from 'expo-navigation-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { type PropsWithChildren, useEffect } from 'react';
import { Platform } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';

/** The system's navigation bar is see-through: it takes the colour of the window behind it. */
export const AndroidBottomBarBackgroundColorHandler = ({ children }: PropsWithChildren) => {
  const { dark, colors } = useTheme();
  useEffect(() => {
    if (Platform.OS !== 'android') return;
    setBackgroundColorAsync(colors.bgNavBar).catch(trackError);
    NavigationBar.setStyle(dark ? 'dark' : 'light');
  }, [dark, colors.bgNavBar]);
  return children;
};
