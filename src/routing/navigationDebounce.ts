export const navigationDebounceMs = 500;

/**
 * The pause between two moves, one for the whole app: a second press on a button, or on another one, must not
 * open a second screen. Each press begins the pause anew, one that is dropped too.
 */
export const createNavigationDebounce = () => {
  let pressedAt = Number.NEGATIVE_INFINITY;
  return {
    /** Acts unless a press came just before. */
    press: (action: () => void) => {
      const isFree = performance.now() - pressedAt >= navigationDebounceMs;
      pressedAt = performance.now();
      if (isFree) action();
    },
    /** Never drops the move: it acts as soon as the pause is over. */
    afterPause: (action: () => void) => {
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
