/*
 * Tells a preview whether its image failed to load, by prefetching it and noting the outcome in a
 * store shared by the whole app. Results are kept by image address, so cards with the same image
 * agree, and a later success clears an earlier failure.
 */
import { Image } from 'expo-image';
import { useEffect, useSyncExternalStore } from 'react';
import { useWindowDimensions } from 'react-native';
import { getCloudflareImageUrl } from '@/components/images/imageAddresses';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { createStore } from '@/utilities/store';

/** Remembered so that a card scrolled back into view doesn't collapse again. */
const failures = createStore<Partial<Record<string, true>>>({});

/** Prefetches a preview's image; returns whether that failed. */
export const usePreviewPicture = (image: string | undefined) => {
  const { width: windowWidth } = useWindowDimensions();

  useEffect(() => {
    if (!image) return;
    // Keyed by the original address, not the resized one, so the entry survives a change of window
    // width.
    const note = (hasLoaded: boolean) => failures.update({ [image]: hasLoaded ? undefined : true });
    Image.prefetch(getCloudflareImageUrl({ url: image, windowWidth }), {
      cachePolicy: 'memory-disk',
      headers: imageRequestHeaders,
    }).then(note, () => note(false));
  }, [image, windowWidth]);

  // The snapshot is a boolean, so a card re-renders only when its own image's state flips.
  return useSyncExternalStore(failures.subscribe, () => !!image && !!failures.get()[image]);
};
