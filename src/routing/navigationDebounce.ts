export const navigationDebounceMs = 500;

/**
 * An app-wide debounce, so that a second press on any button doesn't open a second screen. Every press
 * restarts it, even a dropped one.
 */
export const createNavigationDebounce = () => {
  let pressedAt = Number.NEGATIVE_INFINITY;
  return {
    /** Runs the action unless another press came just before. */
    press: (action: () => void) => {
      const isFree = performance.now() - pressedAt >= navigationDebounceMs;
      pressedAt = performance.now();
      if (isFree) action();
    },
    /** Never drops the action: runs it as soon as the debounce ends. */
    afterDebounce: (action: () => void) => {
      const remaining = pressedAt + navigationDebounceMs - performance.now();
      const act = () => {
        pressedAt = performance.now();
        action();
      };
      if (remaining > 0) setTimeout(act, remaining);
      else act();
    },
  };
};
