/**
 * iOS tells neither of a page's own dialogs, such as those of `alert`, nor of the taps that close them. But a page stands
 * still while one is open, so it answers late.
 */

/** In milliseconds. */
const askInterval = 100;
/** A dialog takes longer than this to open and close. */
const longestDelay = 250;

/** Runs before the page's own scripts, which then can't change what answers. */
export const answeringScript = `{
  const handler = webkit.messageHandlers.ReactNativeWebView;
  const post = handler.postMessage.bind(handler);
  const { now } = Date;
  Object.defineProperty(window, 'answerApp', { value: askedAt => post(\`answer \${askedAt} \${now()}\`) });
} true;`;

type Inject = (script: string) => void;

const pages = new Set<Inject>();
let onClosed = () => {};

/** For a page's time on screen. */
export const joinPages = (inject: Inject) => {
  pages.add(inject);
  return () => {
    pages.delete(inject);
  };
};

/** Whether a page's message is an answer, and not for whoever shows the page. */
export const takeAnswer = (message: string) => {
  const [, askedAt, answeredAt] = /^answer (\d+) (\d+)$/.exec(message) ?? [];
  if (Number(answeredAt) - Number(askedAt) > longestDelay) onClosed();
  return askedAt !== undefined;
};

/** Calls back when a page's dialog may have closed, until the returned function is called. */
export const watchPageDialogs = (callback: () => void) => {
  onClosed = callback;
  const timer = setInterval(() => {
    for (const inject of pages) inject(`window.answerApp?.(${Date.now()}); true;`);
  }, askInterval);
  return () => clearInterval(timer);
};
