/*
 * Works out a video's aspect ratio, falling back to 16:9 unless both sides are positive, and its
 * maximum height, which is capped at 300 in quotes.
 */
import { mediaHeightLimit } from './imageRow';

const defaultAspectRatio = 16 / 9;
const quoteHeight = 300;

/** Streams may come without their size. */
export const videoAspectRatio = ({ width = 0, height = 0 }: { width?: number; height?: number }) =>
  width > 0 && height > 0 ? width / height : defaultAspectRatio;

export const videoMaxHeight = (aspectRatio: number, windowWidth: number, quoteQuibMode: boolean) =>
  quoteQuibMode ? Math.min(windowWidth, quoteHeight) : mediaHeightLimit(aspectRatio, windowWidth);
