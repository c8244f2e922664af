/** How far the home header is hidden: 0 shows it whole, 1 not at all. */
type Drag = { y: number; mode: number };

/** The header follows the finger: scrolling by its own height hides or shows it whole. */
export const headerModeOnScroll = (start: Drag, y: number, headerHeight: number) => {
  'worklet';
  if (headerHeight <= 0) return start.mode;
  return Math.min(1, Math.max(0, start.mode + (y - start.y) / headerHeight));
};

/** Where the header comes to rest: in sight near the top, else by the direction of the scroll. */
export const headerModeAtRest = (
  start: Drag,
  { y, mode, headerHeight }: Drag & { headerHeight: number },
): 0 | 1 => {
  'worklet';
  if (y < headerHeight) return 0;
  return y > start.y || mode >= 0.5 ? 1 : 0;
};
