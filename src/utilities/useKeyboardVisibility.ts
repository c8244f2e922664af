import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';

const hidden = { keyboardHeight: 0, isVisible: false };

/** The phone's keyboard, once it has finished appearing or disappearing. */
export const useKeyboardVisibility = () => {
  const [keyboard, setKeyboard] = useState(hidden);
  useEffect(() => {
    const onShow = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) =>
      setKeyboard({ keyboardHeight: endCoordinates.height, isVisible: true }),
    );
    const onHide = Keyboard.addListener('keyboardDidHide', () => setKeyboard(hidden));
    return () => {
      onShow.remove();
      onHide.remove();
    };
  }, []);
  return keyboard;
};
