import { createToastList } from './toastList';

const app = { currentState: 'active' };

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const setUp = () => {
  const list = createToastList(2500, app);
  return {
    ...list.controller,
    restartTimers: list.restartTimers,
    messages: () => list.getToasts().map(({ message }) => message),
  };
};

test('toasts expire after their own durations, and call onClose once', () => {
  const { show, hide, messages } = setUp();
  const onClose = jest.fn();
  const id = show('short', { onClose });
  show('long', { duration: 5000 });
  jest.advanceTimersByTime(2499);
  expect(messages()).toEqual(['short', 'long']);
  jest.advanceTimersByTime(1);
  expect(messages()).toEqual(['long']);
  hide(id);
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('a toast that runs out in the background is there when the app is back', () => {
  const { show, restartTimers, messages } = setUp();
  show('You paid');
  app.currentState = 'background';
  jest.advanceTimersByTime(600_000);
  app.currentState = 'active';
  restartTimers();
  jest.advanceTimersByTime(2499);
  expect(messages()).toEqual(['You paid']);
  jest.advanceTimersByTime(1);
  expect(messages()).toEqual([]);
});

test('a toast with the id of a visible one replaces it and restarts the timer', () => {
  const { show, update, messages } = setUp();
  show('syncing', { id: 'sync' });
  show('other', { duration: 60_000 });
  jest.advanceTimersByTime(2000);
  show('synced', { id: 'sync' });
  expect(messages()).toEqual(['synced', 'other']);
  jest.advanceTimersByTime(2000);
  update('sync', 'all synced');
  update('gone', 'nothing');
  expect(messages()).toEqual(['all synced', 'other']);
  jest.advanceTimersByTime(2500);
  expect(messages()).toEqual(['other']);
});

test('hiding all toasts calls onClose for each', () => {
  const { show, hideAll, messages } = setUp();
  const onClose = jest.fn();
  for (const text of ['a', 'b', 'c']) show(text, { onClose: () => onClose(text) });
  hideAll();
  expect(messages()).toEqual([]);
  expect(onClose.mock.calls.flat()).toEqual(['a', 'b', 'c']);
});
