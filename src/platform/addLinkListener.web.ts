/**
 * In a browser every link starts the app anew. The linking library would report the current address again for each
 * message that any frame, such as a mini app, posts to this window.
 */
export const addLinkListener = (_listener: (url: string) => void) => () => {};
