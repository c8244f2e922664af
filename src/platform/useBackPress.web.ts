import { useEffect, useEffectEvent } from 'react';
import { takeBackPress } from './takeBackPress';

/** The browser's back button, and a keyboard's Escape, run the newest handler and do nothing else. */
export const useBackPress = (handler: (() => void) | undefined) => {
  const isActive = handler !== undefined;
  const press = useEffectEvent(() => handler?.());
  useEffect(() => {
    if (!isActive) return;
    const giveBack = takeBackPress(() => press());
    return () => {
      giveBack();
    };
  }, [isActive]);
};
