import { useEffect, useEffectEvent } from 'react';

const presses: (() => void)[] = [];

const onKeyDown = (event: KeyboardEvent) => {
  if (event.key !== 'Escape' || event.isComposing) return;
  // An alert over the page takes the key for itself.
  if (event.target instanceof Element && event.target.closest('dialog')) return;
  event.preventDefault();
  presses.at(-1)?.();
};

// Text fields keep their keys from whoever listens around them, so that these are caught on their way down.
const phase = { capture: true };

/** A keyboard's Escape is the browser's back button. */
export const useBackPress = (handler: (() => void) | undefined) => {
  const isActive = handler !== undefined;
  const press = useEffectEvent(() => handler?.());
  useEffect(() => {
    if (!isActive) return;
    const own = () => press();
    if (!presses.length) window.addEventListener('keydown', onKeyDown, phase);
    presses.push(own);
    return () => {
      presses.splice(presses.indexOf(own), 1);
      if (!presses.length) window.removeEventListener('keydown', onKeyDown, phase);
    };
  }, [isActive]);
};
