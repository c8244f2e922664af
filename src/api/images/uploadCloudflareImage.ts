import { defineWrite } from '@/api/cache/write';
import { appendFile } from '@/platform/appendFile';
import { withTimeout } from '@/utilities/withTimeout';
import { buildGenerateImageUploadUrlFetcher } from './imageUploadUrl';

/** In milliseconds; enough for a 1 MB image on a slow connection. */
const uploadTimeout = 60_000;

type ImageServiceResponse = { success?: boolean; result?: { variants?: string[] } };

/** Uploads a local image to the image service; resolves to undefined if the service rejects it. */
export const useUploadCloudflareImage = defineWrite({
  call: async (tools, { uri, name }: { uri: string; name: string }) => {
    const destination = await buildGenerateImageUploadUrlFetcher(tools)();
    if (!destination?.url) return undefined;
    const form = new FormData();
    await appendFile(form, 'file', { uri, name, type: 'image/jpeg' });
    const upload = fetch(destination.url, { method: 'POST', body: form });
    const { success, result }: ImageServiceResponse = await withTimeout(
      uploadTimeout,
      upload.then(response => response.json()),
    );
    const imageUrl = success && result?.variants?.find(variant => variant.endsWith('/original'));
    return imageUrl ? { imageUrl } : undefined;
  },
});
