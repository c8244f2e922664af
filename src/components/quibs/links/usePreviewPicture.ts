import { Image } from 'expo-image';
import { useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { getCloudflareImageUrl } from '@/components/images/imageAddresses';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';

/** A card that comes back on the screen keeps the form it had, instead of shrinking once more. */
const failedPictures = new Set<string>();

/** Loads a preview's picture ahead; says whether that has failed. */
export const usePreviewPicture = (image: string | undefined) => {
  const { width: windowWidth } = useWindowDimensions();
  const [failed, setFailed] = useState<string>();

  useEffect(() => {
    if (!image) return;
    const fail = () => {
      failedPictures.add(image);
      setFailed(image);
    };
    Image.prefetch(getCloudflareImageUrl({ url: image, windowWidth }), {
      cachePolicy: 'memory-disk',
      headers: imageRequestHeaders,
    }).then(hasLoaded => {
      // The connection may have been at fault the last time.
      if (hasLoaded) failedPictures.delete(image);
      else fail();
    }, fail);
  }, [image, windowWidth]);

  return image !== undefined && (failed === image || failedPictures.has(image));
};
