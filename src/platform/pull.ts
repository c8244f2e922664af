/** How far a list has to be pulled, in points, to be refreshed on release. */
export const pullThreshold = 64;
const farthest = 96;

/** Follows the finger at first, then with increasing resistance. */
export const pullDistance = (moved: number) =>
  moved <= 0 ? 0 : farthest * (1 - Math.exp((-moved * 0.9) / farthest));

const quietTime = 200;
const wheelDistance = 240;

/**
 * Distinguishes a wheel pull from the end of a long scroll up: only a scroll that begins at the top counts.
 * Returns the pulled distance, capped at the threshold.
 */
export const createWheelPull = () => {
  let lastAt = Number.NEGATIVE_INFINITY;
  let turned: number | undefined;
  return (deltaY: number, isAtTop: boolean, at: number) => {
    const isNewTurn = at - lastAt > quietTime;
    lastAt = at;
    if (isNewTurn) turned = isAtTop ? 0 : undefined;
    if (turned === undefined || deltaY > 0) {
      turned = undefined;
      return 0;
    }
    turned -= deltaY;
    return Math.min(1, turned / wheelDistance) * pullThreshold;
  };
};
