import { useEffect } from 'react';

const handlers: (() => void)[] = [];

const onKeyDown = (event: KeyboardEvent) => {
  const newest = handlers.at(-1);
  if (event.key !== 'Escape' || event.defaultPrevented || !newest) return;
  event.preventDefault();
  newest();
};

/** A keyboard's Escape is the browser's back button. */
export const useBackPress = (handler: (() => void) | undefined) => {
  useEffect(() => {
    if (!handler) return;
    if (!handlers.length) window.addEventListener('keydown', onKeyDown);
    handlers.push(handler);
    return () => {
      handlers.splice(handlers.indexOf(handler), 1);
      if (!handlers.length) window.removeEventListener('keydown', onKeyDown);
    };
  }, [handler]);
};
