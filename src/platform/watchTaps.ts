import { AppState } from 'react-native';
import type { TapWatcher } from './tapWatcher';

let watcher: TapWatcher | undefined;

/** For the root view, which sees every touch. */
export const tapSource = {
  onTouchStart: () => watcher?.onStart(),
  onTouchEnd: () => watcher?.onEnd(),
  onTouchCancel: () => watcher?.onCancel(),
};

/** Reports every tap in the app, to one watcher at a time. */
export const watchTaps = (next: TapWatcher) => {
  watcher = next;
  const subscription = AppState.addEventListener('change', state => {
    if (state === 'active') next.onReturn();
  });
  return () => {
    watcher = undefined;
    subscription.remove();
  };
};
