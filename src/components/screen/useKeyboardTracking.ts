import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useKeyboardController } from 'react-native-keyboard-controller';

/** Turns on keyboard tracking while the screen is focused. It is off in the rest of the app. */
export const useKeyboardTracking = (isNeeded = true) => {
  const isFocused = useIsFocused();
  const { setEnabled } = useKeyboardController();
  useEffect(() => {
    if (!isNeeded || !isFocused) return;
    setEnabled(true);
    return () => setEnabled(false);
  }, [isNeeded, isFocused, setEnabled]);
};
