import { useEffect, useEffectEvent } from 'react';
import { isImageMissing } from '@/api/images/uploadCloudflareImage';
import { BRIMLARK_CLOUDFLARE_CDN_PREFIX } from '@/settings';
import { useComposerOptimisticImages } from '@/state/ComposerOptimisticImages';
import { useComposer } from '../ComposerProvider';
import { lostImage, type QuibComposerEmbeds, withoutUrl } from '../embeds';

/**
 * A restored thread may name an image whose upload ended with the app. It exists nowhere, and would keep the thread
 * from being published.
 */
export const useDropLostImages = (localKey: number, { images, keptLinks }: QuibComposerEmbeds) => {
  const { store } = useComposer();
  const { images: uploads } = useComposerOptimisticImages();
  const restored = [...keptLinks, ...images.flatMap(image => (image.version === 'v1' ? image.url : []))]
    .filter(url => url.startsWith(BRIMLARK_CLOUDFLARE_CDN_PREFIX))
    .sort()
    .join(' ');

  const check = useEffectEvent(async (url: string) => {
    if (uploads.some(({ imageUrl }) => imageUrl === url) || !(await isImageMissing(url))) return;
    store.updateEmbeds(localKey, embeds => ({ ...withoutUrl(embeds, url), error: lostImage }));
  });
  useEffect(() => {
    for (const url of restored.split(' ').filter(Boolean)) void check(url);
  }, [restored]);
};
