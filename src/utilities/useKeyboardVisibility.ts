import { use, useEffect, useState } from 'react';
import { Keyboard, Platform } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const hidden = { height: 0, isVisible: false };

/** The phone's keyboard, once it has finished appearing or disappearing, and how much of the window it covers. */
export const useKeyboardVisibility = () => {
  const [{ height, isVisible }, setKeyboard] = useState(hidden);
  const navigationBarHeight = use(SafeAreaInsetsContext)?.bottom ?? 0;
  useEffect(() => {
    const onShow = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) =>
      setKeyboard({ height: endCoordinates.height, isVisible: true }),
    );
    const onHide = Keyboard.addListener('keyboardDidHide', () => setKeyboard(hidden));
    return () => {
      onShow.remove();
      onHide.remove();
    };
  }, []);
  // Android measures the keyboard from the top of the navigation bar.
  const isMeasuredAboveBar = Platform.OS === 'android' && isVisible;
  return { isVisible, keyboardHeight: isMeasuredAboveBar ? height + navigationBarHeight : height };
};
