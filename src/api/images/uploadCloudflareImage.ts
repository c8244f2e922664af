import { defineWrite } from '@/api/cache/write';
import { appendFile } from '@/platform/appendFile';
import { BRIMLARK_CLOUDFLARE_CDN_PREFIX } from '@/settings';
import { withTimeout } from '@/utilities/withTimeout';
import { buildGenerateImageUploadUrlFetcher } from './imageUploadUrl';

/** In milliseconds; enough for a 1 MB image on a slow connection. */
const uploadTimeout = 60_000;

export type ImageServiceResponse = { success?: boolean; result?: { variants?: string[] } };

type LocalImage = { uri: string; name: string };
type Destination = { url: string; optimisticImageId?: string };

const sendImage = async (url: string, { uri, name }: LocalImage): Promise<ImageServiceResponse> => {
  const form = new FormData();
  await appendFile(form, 'file', { uri, name, type: 'image/jpeg' });
  const upload = fetch(url, { method: 'POST', body: form });
  return withTimeout(
    uploadTimeout,
    upload.then(response => response.json()),
  );
};

/** Uploads a local image to the image service; resolves to undefined if the service rejects it. */
export const useUploadCloudflareImage = defineWrite({
  call: async (tools, image: LocalImage) => {
    const destination = await buildGenerateImageUploadUrlFetcher(tools)();
    if (!destination?.url) return undefined;
    const { success, result } = await sendImage(destination.url, image);
    const imageUrl = success && result?.variants?.find(variant => variant.endsWith('/original'));
    return imageUrl ? { imageUrl } : undefined;
  },
});

/** Starts an upload. `finishUpload` awaits it, and repeats it if it has failed. */
const startUpload = (send: () => Promise<ImageServiceResponse>) => {
  let attempt = send();
  // Nothing awaits the upload until the quib is published.
  attempt.catch(() => {});
  return () => {
    attempt = attempt.then(response => (response?.success ? response : send()), send);
    return attempt;
  };
};

/** Starts an upload and resolves at once, with the URL that the image will have. */
export const useOptimisticUploadCloudflareImage = defineWrite({
  call: async (tools, image: LocalImage & { imageUploaderPromise?: Promise<Destination> }) => {
    const destination = await (image.imageUploaderPromise ?? buildGenerateImageUploadUrlFetcher(tools)());
    if (!destination?.url || !destination.optimisticImageId) return undefined;
    const finishUpload = startUpload(() => sendImage(destination.url, image));
    const imageUrl = `${BRIMLARK_CLOUDFLARE_CDN_PREFIX}/${destination.optimisticImageId}/original`;
    return { finishUpload, previewUri: image.uri, imageUrl };
  },
});
