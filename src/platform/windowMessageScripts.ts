const literal = (text: string) => JSON.stringify(text);

/** Makes a web view's page hand the messages that its own origin posts to its window over to the app. */
export const forwardingScript = (origin: string) =>
  `if (!window.forwardsToApp) { window.forwardsToApp = true; window.addEventListener('message', ({ data, origin }) => { if (origin === ${literal(origin)}) window.ReactNativeWebView.postMessage(JSON.stringify({ data, origin })); }); } true;`;

/** Posts to the page's own window; a page that has moved to another origin gets nothing. */
export const postingScript = (origin: string, message: unknown) =>
  `if (location.origin === ${literal(origin)}) window.postMessage(JSON.parse(${literal(JSON.stringify(message))}), ${literal(origin)}); true;`;

export const startMessage = 'page starts';

/** Each page begins with it, so that the app notices when one reloads itself. */
export const startScript = `window.ReactNativeWebView?.postMessage(${literal(startMessage)}); true;`;
