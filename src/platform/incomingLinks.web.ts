let isTaken = false;

/** The address that the page was loaded with. Later, the address follows the screens. */
export const takeLink = () => {
  if (isTaken) return null;
  isTaken = true;
  return window.location.href;
};

/**
 * In a browser every link starts the app anew. The linking library would report the current address again for each
 * message that any frame, such as a mini app, posts to this window.
 */
export const addLinkListener = (_listener: (url: string) => void) => () => {};
