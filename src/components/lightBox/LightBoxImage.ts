import { Platform } from 'react-native';

/** A URL, or an image with its metadata. */
export type LightBoxImage =
  | string
  | {
      original: string;
      /** Shown while the original loads. */
      thumbnail?: string;
      /** 0 when it isn't known. */
      width: number;
      aspectRatio: number;
    };

export type Size = { width: number; height: number };

export const addressOf = (image: LightBoxImage | undefined) =>
  (typeof image === 'string' ? image : image?.original) ?? '';

export const describeImage = (image: LightBoxImage): { address: string; thumbnail?: string; size: Size } => {
  if (typeof image === 'string') return { address: image, size: { width: 0, height: 0 } };
  const { original, thumbnail, width, aspectRatio } = image;
  const height = aspectRatio ? width / aspectRatio : 0;
  // Android stretches the placeholder of a very wide image.
  const isTooWide = Platform.OS === 'android' && width > 2 * height;
  return { address: original, thumbnail: isTooWide ? undefined : thumbnail, size: { width, height } };
};

/** The size of an image fitted into a window; an image of unknown size fills it. */
export const fitInside = (picture: Size, window: Size): Size => {
  if (!picture.width || !picture.height) return window;
  const scale = Math.min(window.width / picture.width, window.height / picture.height);
  return { width: picture.width * scale, height: picture.height * scale };
};
