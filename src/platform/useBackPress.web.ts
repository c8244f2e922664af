import { useEffect, useEffectEvent } from 'react';

const presses: (() => void)[] = [];

const onKeyDown = (event: KeyboardEvent) => {
  const newest = presses.at(-1);
  if (event.key !== 'Escape' || event.defaultPrevented || !newest) return;
  event.preventDefault();
  newest();
};

/** A keyboard's Escape is the browser's back button. */
export const useBackPress = (handler: (() => void) | undefined) => {
  const isActive = handler !== undefined;
  const press = useEffectEvent(() => handler?.());
  useEffect(() => {
    if (!isActive) return;
    const own = () => press();
    if (!presses.length) window.addEventListener('keydown', onKeyDown);
    presses.push(own);
    return () => {
      presses.splice(presses.indexOf(own), 1);
      if (!presses.length) window.removeEventListener('keydown', onKeyDown);
    };
  }, [isActive]);
};
