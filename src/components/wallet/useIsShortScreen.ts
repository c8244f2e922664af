import { useWindowDimensions } from 'react-native';

/** Whether a form must give up its spacing to fit above the number pad. */
export const useIsShortScreen = () => useWindowDimensions().height < 640;
