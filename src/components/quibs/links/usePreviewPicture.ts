import { Image } from 'expo-image';
import { useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { getCloudflareImageUrl } from '@/components/images/imageAddresses';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';

/** Remembered so that a card scrolled back into view doesn't collapse again. */
const failedPictures = new Set<string>();

/** Prefetches a preview's image; returns whether that failed. */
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
      // The earlier failure may have been a network error.
      if (hasLoaded) failedPictures.delete(image);
      else fail();
    }, fail);
  }, [image, windowWidth]);

  return image !== undefined && (failed === image || failedPictures.has(image));
};
