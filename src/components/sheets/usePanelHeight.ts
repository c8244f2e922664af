import { useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardVisibility } from '@/utilities/useKeyboardVisibility';

/** Room for the sheet's handle and title, and a strip of the backdrop. */
const roomAbove = 120;

/** The height of a sheet's searchable list: at most `maxHeight`, and small enough to stay above the keyboard. */
export const usePanelHeight = (maxHeight: number) => {
  const { top, bottom } = useSafeAreaInsets();
  const { keyboardHeight } = useKeyboardVisibility();
  const { height } = useWindowDimensions();
  return Math.min(maxHeight, height - top - Math.max(bottom, keyboardHeight) - roomAbove);
};
