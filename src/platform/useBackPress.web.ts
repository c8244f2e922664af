import { useEffect, useEffectEvent } from 'react';
import { onEscape, takeBackPress } from './takeBackPress';

export { listenForBackPress } from './takeBackPress';

/**
 * While a handler is set, it overrides the browser's back button and the Escape key. The newest handler wins.
 */
export const useBackPress = (handler: (() => void) | undefined) => {
  const isActive = handler !== undefined;
  const press = useEffectEvent(() => handler?.());
  useEffect(() => {
    if (!isActive) return;
    const release = takeBackPress(() => press());
    return () => {
      release();
    };
  }, [isActive]);
};

/** While a screen sets a handler, the Escape key calls it, unless an overlay takes the key. */
export const useEscape = (handler: (() => void) | undefined) => {
  const isActive = handler !== undefined;
  const press = useEffectEvent(() => handler?.());
  useEffect(() => {
    if (!isActive) return;
    onEscape(() => press());
    return () => onEscape(undefined);
  }, [isActive]);
};
