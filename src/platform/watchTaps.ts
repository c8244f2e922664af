import { AppState, Platform } from 'react-native';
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
  const changes = AppState.addEventListener('change', state => {
    if (state === 'active') next.onReturn();
  });
  // A dialog has closed, such as a web page's, whose taps nothing reports. Only Android tells.
  const focus = Platform.OS === 'android' ? AppState.addEventListener('focus', next.onReturn) : undefined;
  return () => {
    watcher = undefined;
    changes.remove();
    focus?.remove();
  };
};
