import { Image } from 'expo-image';

/** A remote image's size in pixels. Also warms the image cache. */
export const measurePicture = async (uri: string, headers?: Record<string, string>) => {
  const picture = await Image.loadAsync({ uri, headers });
  const size = { width: picture.width * picture.scale, height: picture.height * picture.scale };
  picture.release();
  return size;
};
