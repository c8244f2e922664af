import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { IMAGE_EMBED_MAX_DIMENSIONS } from './imageAddresses';

type Size = { width: number; height: number };

const { width: maxWidth, height: maxHeight, size: maxBytes } = IMAGE_EMBED_MAX_DIMENSIONS;

// The short side of a very long picture would otherwise come to nothing.
const toPixels = (length: number) => Math.max(1, Math.floor(length));

/** Scales the size down to the upload limit, keeping the aspect ratio. */
export const fitForUpload = ({ width, height }: Size): Size => ({
  width: toPixels(Math.min(width, maxWidth, (width * maxHeight) / height)),
  height: toPixels(Math.min(height, maxHeight, (height * maxWidth) / width)),
});

const isSmallEnough = (base64: string) => Math.round((base64.length * 3) / 4) <= maxBytes;

/** Compresses an image just enough to upload it. */
export const compressImage = async ({ source }: { source: { path: string } & Size }) => {
  const picture = await ImageManipulator.manipulate(source.path).resize(fitForUpload(source)).renderAsync();
  for (let tenths = 10; tenths > 0; tenths--) {
    const { uri, width, height, base64 } = await picture.saveAsync({
      format: SaveFormat.JPEG,
      compress: tenths / 10,
      base64: true,
    });
    if (base64 && isSmallEnough(base64)) return { uri, width, height };
  }
  throw new Error('Unable to transform image');
};
