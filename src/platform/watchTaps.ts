import { AppState, Keyboard, Platform } from 'react-native';

export type TapWatcher = {
  onStart: () => void;
  onEnd: () => void;
  /** The touch has become a scroll or another gesture. */
  onCancel: () => void;
  /** The app has come back to the front, or its window has changed. */
  onReturn: () => void;
};

let watcher: TapWatcher | undefined;

/** For the root view, which sees every touch. */
export const tapSource = {
  onTouchStart: () => watcher?.onStart(),
  onTouchEnd: () => watcher?.onEnd(),
  onTouchCancel: () => watcher?.onCancel(),
};

/** Android has only the second one, and sends it as the keyboard starts to leave. */
const keyboardHides = Platform.OS === 'ios' ? 'keyboardWillHide' : 'keyboardDidHide';

/** Reports every tap in the app, to one watcher at a time. In a browser, clicks with a mouse aren't reported. */
export const watchTaps = (next: TapWatcher) => {
  watcher = next;
  const changes = AppState.addEventListener('change', state => {
    if (state === 'active') next.onReturn();
  });
  // Nothing reports what is typed, and a web page can uncover what its keyboard lies over.
  const keyboard = Keyboard.addListener(keyboardHides, next.onReturn);
  // A dialog has closed, such as a web page's, whose taps nothing reports. Only Android tells.
  const focus = Platform.OS === 'android' ? AppState.addEventListener('focus', next.onReturn) : undefined;
  return () => {
    watcher = undefined;
    changes.remove();
    keyboard.remove();
    focus?.remove();
  };
};
