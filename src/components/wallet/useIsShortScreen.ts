import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Whether a form must give up its spacing to fit above the number pad. */
export const useIsShortScreen = () => {
  const { top, bottom } = useSafeAreaInsets();
  return useWindowDimensions().height - top - bottom < 640;
};
