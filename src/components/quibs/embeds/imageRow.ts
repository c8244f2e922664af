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
 * Pictures stand in pairs. Two alone share the taller shape, all others keep their own, and an odd last one takes
 * the whole width at the height of a pair.
 */
export const planImageCells = (aspectRatios: readonly number[]) =>
  aspectRatios.map((aspectRatio, index) => {
    const { length } = aspectRatios;
    if (length === 1) return { isWide: true, aspectRatio };
    if (length === 2) return { isWide: false, aspectRatio: Math.min(...aspectRatios) };
    const isWide = length % 2 === 1 && index === length - 1;
    return { isWide, aspectRatio: isWide ? aspectRatio * 2 : aspectRatio };
  });
