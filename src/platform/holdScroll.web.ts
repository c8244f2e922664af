const prevent = (event: TouchEvent) => event.preventDefault();

/** Keeps the browser from scrolling with the finger that drags something. Returns the release. */
export const holdScroll = () => {
  document.addEventListener('touchmove', prevent, { passive: false });
  return () => document.removeEventListener('touchmove', prevent);
};
