import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

const period = 60_000;
const listeners = new Set<() => void>();
let stop = () => {};

const notify = () => {
  for (const listener of listeners) listener();
};

const start = () => {
  const timer = setInterval(notify, period);
  // Timers sleep with the app.
  const subscription = AppState.addEventListener('change', notify);
  return () => {
    clearInterval(timer);
    subscription.remove();
  };
};

const subscribe = (listener: () => void) => {
  if (!listeners.size) stop = start();
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
    if (!listeners.size) stop();
  };
};

/** A text like "Yesterday" or "5m", which changes while it is on screen. Re-renders only when it does. */
export const useTimeText = (getText: () => string) => useSyncExternalStore(subscribe, getText);
