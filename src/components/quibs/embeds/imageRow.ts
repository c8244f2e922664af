export type ImageMode = 'normal' | 'focused' | 'quote' | 'compactQuote';

/** What the avatar's column and the paddings leave free beside a quib's text. */
const sideSpace = 96;
const quoteHeight = 300;
const focusedHeight = 2000;

/** The height a picture of this shape may take beside the avatar, never more than the window's width. */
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
 * One picture keeps its shape, and two share the taller of theirs. More stand in rows of two that are equally high,
 * the last one across a whole row when nothing is left beside it.
 */
export const planImageCells = (aspectRatios: readonly number[]) => {
  const { length } = aspectRatios;
  const shape = Math.min(...aspectRatios);
  if (length <= 2) return aspectRatios.map(() => ({ isWide: length === 1, aspectRatio: shape }));
  const rows = Math.ceil(length / 2);
  // Flat enough for all rows to find room.
  const aspectRatio = Math.max(4 / 3, rows * 0.6);
  return aspectRatios.map((_, index) => {
    const isWide = length % 2 === 1 && index === length - 1;
    return { isWide, aspectRatio: isWide ? aspectRatio * 2 : aspectRatio };
  });
};
