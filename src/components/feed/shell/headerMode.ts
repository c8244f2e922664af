/** A scroll position, and how far the home header is hidden there: from 0 (fully visible) to 1 (fully hidden). */
type Drag = { y: number; mode: number };

/** The header follows the drag: scrolling by its height fully hides or reveals it. */
export const headerModeOnScroll = (start: Drag, y: number, headerHeight: number) => {
  'worklet';
  if (headerHeight <= 0) return start.mode;
  return Math.min(1, Math.max(0, start.mode + (y - start.y) / headerHeight));
};

/** Where the header settles: visible near the top, otherwise according to the scroll direction. */
export const headerModeAtRest = (
  start: Drag,
  { y, mode, headerHeight }: Drag & { headerHeight: number },
): 0 | 1 => {
  'worklet';
  if (y < headerHeight) return 0;
  return y > start.y || mode >= 0.5 ? 1 : 0;
};
