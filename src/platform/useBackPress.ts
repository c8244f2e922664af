import { useEffect } from 'react';
import { BackHandler } from 'react-native';

/** While there is a handler, the system's back button runs it and does nothing else. The newest one wins. */
export const useBackPress = (handler: (() => void) | undefined) => {
  useEffect(() => {
    if (!handler) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      handler();
      return true;
    });
    return () => subscription.remove();
  }, [handler]);
};
