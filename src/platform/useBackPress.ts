import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** While there is a handler, the system's back button runs it and does nothing else. The newest one wins. */
export const useBackPress = (handler: (() => void) | undefined) => {
  const isActive = handler !== undefined;
  const press = useEffectEvent(() => handler?.());
  useEffect(() => {
    if (!isActive) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      press();
      return true;
    });
    return () => subscription.remove();
  }, [isActive]);
};
