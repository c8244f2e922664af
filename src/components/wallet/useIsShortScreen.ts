import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

const useScreenHeight = () => {
  const { top, bottom } = useSafeAreaInsets();
  return useWindowDimensions().height - top - bottom;
};

/** Whether a form must give up its spacing to fit above the number pad. */
export const useIsShortScreen = () => useScreenHeight() < 640;

/** Whether a phone on its side, or large text, leaves room for little more than the buttons. */
export const useIsCramped = () => useScreenHeight() / useWindowDimensions().fontScale < 500;
