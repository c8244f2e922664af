const stop = (event: Event) => event.stopPropagation();

/** Browsers end a mouse drag with a click. Call this when the drag ends, so that it presses nothing. */
export const suppressClick = () => {
  window.addEventListener('click', stop, true);
  setTimeout(() => window.removeEventListener('click', stop, true));
};
