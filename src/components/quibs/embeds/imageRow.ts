export type ImageMode = 'normal' | 'focused' | 'quote' | 'compactQuote';

/** The width taken by the avatar column and the padding. */
const sideSpace = 96;
const quoteHeight = 300;
const focusedHeight = 2000;

/** The maximum height for an image of this aspect ratio beside the avatar; at most the window's width. */
export const mediaHeightLimit = (aspectRatio: number, windowWidth: number) => {
  const free = windowWidth - sideSpace;
  return Math.min(windowWidth, aspectRatio >= 1 ? free * aspectRatio : free / aspectRatio);
};

export const imageRowMaxHeight = (
  aspectRatios: readonly number[],
  windowWidth: number,
  mode: ImageMode = 'normal',
) => {
  if (mode === 'focused') return focusedHeight;
  if (mode !== 'normal' || aspectRatios.length === 2) return Math.min(windowWidth, quoteHeight);
  return mediaHeightLimit(aspectRatios[0] ?? 1, windowWidth);
};

/**
 * One image keeps its aspect ratio; two share the taller one. More form equal-height rows of two, and an odd
 * last image spans its row.
 */
export const planImageCells = (aspectRatios: readonly number[]) => {
  const { length } = aspectRatios;
  const shape = Math.min(...aspectRatios);
  if (length <= 2) return aspectRatios.map(() => ({ isWide: length === 1, aspectRatio: shape }));
  const rows = Math.ceil(length / 2);
  // Wide enough for all rows to fit.
  const aspectRatio = Math.max(4 / 3, rows * 0.6);
  return aspectRatios.map((_, index) => {
    const isWide = length % 2 === 1 && index === length - 1;
    return { isWide, aspectRatio: isWide ? aspectRatio * 2 : aspectRatio };
  });
};
