export type TapWatcher = {
  /** A held key starts again and again. */
  onStart: (isHeld?: boolean) => void;
  onEnd: () => void;
  /** The touch has become a scroll or another gesture. */
  onCancel: () => void;
  /** The app has come back to the front, or its window has changed. */
  onReturn: () => void;
};
