import { Image } from 'expo-image';
import { wrapWithImageCdnForPrefetching } from '@/components/images/imageAddresses';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { trackError } from '@/errors/trackError';
import { monitoring } from '@/platform/monitoring';
import type { OptimisticImage } from '@/state/ComposerOptimisticImages';

const prefetchAllVariants = ({ variants }: { variants: string[] }) => {
  const urls = variants
    .filter(url => url.endsWith('/original') || url.includes('rectcontain'))
    .map(url => wrapWithImageCdnForPrefetching({ url }));
  if (!urls.length) return;
  Image.prefetch(urls, { cachePolicy: 'memory-disk', headers: imageRequestHeaders }).catch(trackError);
};

/** Rejects unless every image among the embeds was stored. Images that were removed again don't count. */
export const waitForUploads = async (images: readonly OptimisticImage[], embeds: readonly string[]) => {
  const uploads = images.filter(image => embeds.includes(image.imageUrl)).map(image => image.finishUpload());
  for (const response of await Promise.all(uploads)) {
    const variants = response?.success ? response.result?.variants : undefined;
    monitoring.addAction(variants?.length ? 'quib-image-upload:success' : 'quib-image-upload:error', {
      response,
    });
    if (!variants?.length) throw new Error('Cloudflare failed to upload image');
    prefetchAllVariants({ variants });
  }
};
