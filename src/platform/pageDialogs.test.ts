/*
 * Imitates a web page in a script context of its own, to check that a closed dialog is recognised
 * by a late answer. Fake timers drive both the questions and the clock.
 */
import { createContext, runInContext } from 'node:vm';
import { answeringScript, joinPages, takeAnswer, watchPageDialogs } from './pageDialogs';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** A page that runs no script while one of its dialogs is open. */
const openPage = (ownScript = '') => {
  const waiting: string[] = [];
  let hasDialog = false;
  const webkit = { messageHandlers: { ReactNativeWebView: { postMessage: takeAnswer } } };
  // The page shares the test's faked `Date`; with a real clock of its own, the delay between
  // question and answer would mean nothing.
  const page = createContext({ webkit, Date });
  const run = (script: string) => runInContext(script, page);
  // This has to run before `ownScript`: it keeps the original `postMessage` and defines
  // `answerApp` as read-only, so replacing either later has no effect.
  run(`window = globalThis; ${answeringScript}`);
  run(ownScript);
  const leave = joinPages(script => (hasDialog ? waiting.push(script) : run(script)));
  return {
    leave,
    showDialog: (duration: number) => {
      hasDialog = true;
      jest.advanceTimersByTime(duration);
      hasDialog = false;
      for (const script of waiting.splice(0)) run(script);
    },
  };
};

test.each([
  ['any page', ''],
  [
    'one that would rather not answer',
    'window.answerApp = webkit.messageHandlers.ReactNativeWebView.postMessage = () => {}',
  ],
])('tells when a dialog of %s has closed, and only then', (_, script) => {
  const onClosed = jest.fn();
  const { showDialog, leave } = openPage(script);
  const stop = watchPageDialogs(onClosed);
  jest.advanceTimersByTime(5000);
  expect(onClosed).not.toHaveBeenCalled();
  // Questions are asked after 100, 200, 300 and 400 ms and all answered at 400. The first answer
  // is 300 ms late, which exceeds the limit of 250; the second, at 200, doesn't.
  showDialog(400);
  expect(onClosed).toHaveBeenCalled();
  stop();
  // The set of pages outlives a test, so a page that stayed in it would be asked in the next case
  // too.
  leave();
  expect(jest.getTimerCount()).toBe(0);
});
