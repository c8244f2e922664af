import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { Platform } from 'react-native';
import { useKeyboardController } from 'react-native-keyboard-controller';

/** Turns on keyboard tracking while the screen is focused. On Android it is off in the rest of the app. */
export const useKeyboardTracking = (isNeeded = true) => {
  const isFocused = useIsFocused();
  const { setEnabled } = useKeyboardController();
  useEffect(() => {
    if (!isNeeded || !isFocused) return;
    setEnabled(true);
    // On iOS, leaving hides the keyboard later than this. Unless that is seen, the screen stays raised.
    if (Platform.OS !== 'ios') return () => setEnabled(false);
  }, [isNeeded, isFocused, setEnabled]);
};
