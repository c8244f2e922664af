import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { IMAGE_EMBED_MAX_DIMENSIONS } from './imageAddresses';

type Size = { width: number; height: number };

/** The size scaled down into the largest one that may be uploaded, its proportions kept. */
export const fitForUpload = ({ width, height }: Size): Size => {
  const scale = Math.min(
    1,
    IMAGE_EMBED_MAX_DIMENSIONS.width / width,
    IMAGE_EMBED_MAX_DIMENSIONS.height / height,
  );
  return { width: Math.floor(width * scale), height: Math.floor(height * scale) };
};

const isSmallEnough = (base64: string) =>
  Math.round((base64.length * 3) / 4) <= IMAGE_EMBED_MAX_DIMENSIONS.size;

/** Makes a picture small enough to upload, with as little loss as that takes. */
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
