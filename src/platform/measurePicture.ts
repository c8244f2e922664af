import { Image } from 'expo-image';

/** The size in pixels of a remote picture, which stays in the picture cache for when it is drawn. */
export const measurePicture = async (uri: string, headers?: Record<string, string>) => {
  const picture = await Image.loadAsync({ uri, headers });
  const size = { width: picture.width * picture.scale, height: picture.height * picture.scale };
  picture.release();
  return size;
};
