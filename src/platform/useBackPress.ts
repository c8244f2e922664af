import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** While a handler is set, it overrides the system back button. The newest handler wins. */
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

/** Browsers only. */
export const listenForBackPress = () => {};

/** Browsers only. */
export const useEscape = (_handler: (() => void) | undefined) => {};
