/*
 * Turns a picked or pasted image into an embed of the quib with the given key. Both ways end in
 * one upload routine, which prepares the file and requests an upload URL side by side, then starts
 * the upload. The composer's embeds receive that routine as a function to run, and the image that
 * comes back is also registered as an optimistic image.
 */
import { useFetchImageUploadUrl } from '@/api/images/imageUploadUrl';
import { useOptimisticUploadCloudflareImage } from '@/api/images/uploadCloudflareImage';
import { compressImage } from '@/components/images/compressImage';
import { IMAGE_EMBED_MAX_DIMENSIONS } from '@/components/images/imageAddresses';
import { manuallyFetchDimensions } from '@/components/images/imageDimensions';
import type { LocalFile } from '@/platform/localFile';
import { useComposerOptimisticImages } from '@/state/ComposerOptimisticImages';
import { useQuibComposerEmbeds } from './ComposerProvider';
import type { StartedImage } from './mediaUploads';

const defaultName = 'quib_image_embed';
const maxGifBytes = 5 * IMAGE_EMBED_MAX_DIMENSIONS.size;

type LocalImage = {
  uri: string;
  width: number;
  height: number;
  fileName?: string | null;
  mimeType?: string;
  fileSize?: number;
};

/** Compressing a GIF would lose its animation. */
const prepareImage = async ({ uri, width, height, mimeType, fileSize = 0 }: LocalImage) => {
  // A missing MIME type counts as "not a GIF", so such a file is compressed. An unknown file size
  // counts as 0 and passes the limit below.
  if (!mimeType?.includes('gif')) return compressImage({ source: { path: uri, width, height } });
  if (fileSize > maxGifBytes) throw new Error('File size too big.');
  return { uri, width, height };
};

export const useAttachImage = () => {
  const media = useQuibComposerEmbeds();
  const { addOptimisticImage } = useComposerOptimisticImages();
  const fetchUploadUrl = useFetchImageUploadUrl();
  const upload = useOptimisticUploadCloudflareImage();

  const startUpload = async (image: LocalImage): Promise<StartedImage> => {
    // Requested before the image is prepared, so neither waits for the other. The upload takes the
    // promise itself; awaiting it below as well makes a failed request reject here, before the
    // upload starts.
    const imageUploaderPromise = fetchUploadUrl();
    const [{ uri, width, height }] = await Promise.all([prepareImage(image), imageUploaderPromise]);
    // An empty file name gets the default too, which is why this is not a null check.
    const started = await upload({ uri, name: image.fileName || defaultName, imageUploaderPromise });
    if (!started) throw new Error('Failed to upload image');
    const { imageUrl, previewUri, finishUpload } = started;
    return { imageUrl, previewUrl: previewUri, finishUpload, width, height };
  };

  const attach = async (key: number, start: () => Promise<StartedImage>) => {
    const image = await media.addImageEmbedViaUpload(key, start);
    // Without a resulting image there is nothing to register.
    if (image) addOptimisticImage({ image });
  };

  return {
    attachImage: (key: number, image: LocalImage) => attach(key, () => startUpload(image)),
    pasteImage: (key: number, { uri, type: mimeType, size: fileSize }: LocalFile) =>
      attach(key, async () => {
        // A pasted file comes without dimensions, so they are read first. This runs inside the
        // start function, so a failure here is handled like a failed upload.
        const size = await manuallyFetchDimensions({ uri });
        return startUpload({ uri, ...size, mimeType, fileSize, fileName: `${defaultName}-pasted` });
      }),
  };
};
