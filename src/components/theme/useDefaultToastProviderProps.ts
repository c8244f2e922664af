import { useTheme } from './ThemeProvider';

/** The default props of every toast host. */
export const useDefaultToastProviderProps = () => {
  const { colors } = useTheme();
  return {
    duration: 2500,
    normalColor: colors.toastDefault,
    offsetTop: 50,
    offsetBottom: 98,
    placement: 'bottom' as 'top' | 'bottom',
  };
};
