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

const isStored = (imageUrl: string) =>
  withTimeout(uploadTimeout, fetch(imageUrl, { method: 'HEAD' })).then(
    ({ ok }) => ok,
    () => false,
  );

/** Whether the image service doesn't have the image. Without an answer, it may. */
export const isImageMissing = (imageUrl: string) =>
  withTimeout(uploadTimeout, fetch(imageUrl, { method: 'HEAD' })).then(
    ({ status }) => status === 404,
    () => false,
  );

/** An upload URL works once, so a repeat is refused if the image arrived and only the response was lost. */
const resendImage = async (url: string, image: LocalImage, imageUrl: string) => {
  const response = await sendImage(url, image);
  if (response?.success || !(await isStored(imageUrl))) return response;
  return { success: true, result: { variants: [imageUrl] } };
};

/** Starts an upload and resolves at once, with the URL that the image will have. */
export const useOptimisticUploadCloudflareImage = defineWrite({
  call: async (tools, image: LocalImage & { imageUploaderPromise?: Promise<Destination> }) => {
    const destination = await (image.imageUploaderPromise ?? buildGenerateImageUploadUrlFetcher(tools)());
    if (!destination?.url || !destination.optimisticImageId) return undefined;
    const { url, optimisticImageId } = destination;
    const imageUrl = `${BRIMLARK_CLOUDFLARE_CDN_PREFIX}/${optimisticImageId}/original`;

    let attempt = sendImage(url, image);
    // Nothing awaits the upload until the quib is published.
    attempt.catch(() => {});
    const resend = () => resendImage(url, image, imageUrl);
    /** Awaits the upload, and repeats it if it has failed. */
    const finishUpload = () => {
      attempt = attempt.then(response => (response?.success ? response : resend()), resend);
      return attempt;
    };
    return { finishUpload, previewUri: image.uri, imageUrl };
  },
});
