import { createContext, type PropsWithChildren, use, useEffect, useState } from 'react';
import { useColorScheme } from 'react-native';
import { areFontsSettled, loadFonts } from './fonts';
import { darkTheme, lightTheme } from './theme';

const ThemeContext = createContext(lightTheme);

export const useTheme = () => use(ThemeContext);

export const ThemeProvider = ({ children }: PropsWithChildren) => {
  const [isReady, setIsReady] = useState(areFontsSettled);
  useEffect(() => {
    // Also covers fonts that settled between the first render and this effect.
    void loadFonts().then(() => setIsReady(true));
  }, []);
  const theme = useColorScheme() === 'dark' ? darkTheme : lightTheme;
  return <ThemeContext value={theme}>{isReady ? children : null}</ThemeContext>;
};
