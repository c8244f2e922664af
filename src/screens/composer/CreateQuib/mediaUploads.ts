import type { useUploadVideo } from '@/api/videos/uploadVideo';
import { getImageAspectRatio } from '@/components/images/imageAddresses';
import { ImageUploadError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import type { OptimisticImage } from '@/state/ComposerOptimisticImages';
import { getRemainingEmbedsCount, type PickedVideo, withImage, withoutUrl } from './embeds';
import { embedsOf } from './thread';
import type { ThreadStore } from './threadStore';

/** An image whose upload has started. */
export type StartedImage = Omit<OptimisticImage, 'aspectRatio'> & { width: number; height: number };

type UploadVideo = ReturnType<typeof useUploadVideo>;

export const unsupportedFile = 'Unsupported file format';

/** Adds images and videos to a thread's quibs. Only one video uploads at a time. */
export const createMediaUploads = (store: ThreadStore) => {
  let earlierImages: Promise<unknown> = Promise.resolve();
  let videoJob: { key: number; controller: AbortController } | undefined;

  const getCanAddMoreEmbeds = (key: number) => getRemainingEmbedsCount(embedsOf(store.get(), key)) > 0;
  const showError = (key: number, error: string) => store.updateEmbeds(key, embeds => ({ ...embeds, error }));

  /**
   * Resolves to the image once it is attached, which is before its upload ends. Images are attached in the order of
   * the calls, whichever is ready first.
   */
  const addImageEmbedViaUpload = async (key: number, start: () => Promise<StartedImage>) => {
    if (!getCanAddMoreEmbeds(key)) return undefined;
    const countPending = (change: number) =>
      store.updateEmbeds(key, embeds => ({ ...embeds, pendingImages: embeds.pendingImages + change }));
    store.updateEmbeds(key, embeds => ({ ...embeds, error: undefined }));
    countPending(1);
    const starting = start();
    const turn = earlierImages;
    earlierImages = Promise.allSettled([turn, starting]);
    try {
      await turn;
      const { imageUrl, previewUrl, finishUpload, ...size } = await starting;
      const local = {
        previewUrl,
        finishUpload,
        aspectRatio: getImageAspectRatio({ w: size.width, h: size.height }),
      };
      store.updateEmbeds(key, embeds => withImage(embeds, { version: 'v2', url: imageUrl, ...local }, size));
      return { imageUrl, ...local };
    } catch (error) {
      showError(key, 'Failed to upload image, file size may be too large');
      trackError(new ImageUploadError({ error }));
      return undefined;
    } finally {
      countPending(-1);
    }
  };

  const cancelActiveVideoUpload = () => {
    if (!videoJob) return;
    const { key, controller } = videoJob;
    videoJob = undefined;
    controller.abort();
    store.updateEmbeds(key, embeds => ({ ...embeds, pendingVideo: undefined }));
  };

  const addVideoEmbed = async (key: number, video: PickedVideo, upload: UploadVideo) => {
    if (!getCanAddMoreEmbeds(key)) return;
    cancelActiveVideoUpload();
    const job = { key, controller: new AbortController() };
    videoJob = job;
    const onStatus = (status: string) => {
      if (videoJob === job)
        store.updateEmbeds(key, embeds => ({ ...embeds, error: undefined, pendingVideo: { video, status } }));
    };
    onStatus('Preparing...');
    const result = await upload({ uri: video.uri, signal: job.controller.signal, onStatus });
    if (videoJob !== job) return;
    videoJob = undefined;
    store.updateEmbeds(key, embeds => ({
      ...embeds,
      pendingVideo: undefined,
      ...(result.outcome === 'ready' && {
        videos: [...embeds.videos, { ...result.embed, videoId: result.videoId }],
      }),
      ...(result.outcome === 'failed' && { error: result.message }),
    }));
  };

  return {
    addImageEmbedViaUpload,
    addVideoEmbed,
    showError,
    cancelActiveVideoUpload,
    /** Stops the video of a quib that has left the thread. */
    cancelOrphanedVideo: () => {
      if (!store.get().quibs.some(quib => quib.localKey === videoJob?.key)) cancelActiveVideoUpload();
    },
    remove: (key: number, url: string) => store.updateEmbeds(key, embeds => withoutUrl(embeds, url)),
  };
};
