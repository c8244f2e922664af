/*
 * Takes a local video through compression, a prepare request, the transfer and polling, and
 * returns the outcome as a value. uploadVideo puts the caller's options into a job and hands it to
 * prepare, then to send, which goes on to waitUntilProcessed. The abort signal is shared by these
 * steps and checked between them, because the API requests here don't receive it. Once prepare has
 * returned a video id, an ending other than ready also abandons that video.
 */
import { useFamilyTools } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import type { VideoEmbed } from '@/api/records/QuibEmbeds';
import type { UploadedVideoState } from '@/api/records/UploadedVideo';
import { VideoPreparationError, VideoStatusError, VideoUploadError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { compressVideo, openVideo } from '@/platform/videoFile';
import { formatFullPercent } from '@/utilities/numbers';
import { sleep } from '@/utilities/scheduling';

type VideoApi = Pick<VellomireApiClient, 'prepareVideoUpload' | 'getVideoState' | 'abandonVideoUpload'>;

type ReadyVideoEmbed = VideoEmbed & { url: string; width: number; height: number };

export type VideoUploadResult =
  | { outcome: 'ready'; videoId: string; embed: ReadyVideoEmbed }
  | { outcome: 'failed'; message: string }
  | { outcome: 'cancelled' };

type VideoUploadOptions = {
  uri: string;
  signal: AbortSignal;
  /** Receives texts such as "Uploading... 40%". Never called once the signal has aborted. */
  onStatus?: (status: string) => void;
};

/**
 * With onStatus required here, the steps can call it without checking whether the caller gave one.
 */
type Job = Required<VideoUploadOptions> & { api: VideoApi };

const pollInterval = 1_000;
const preparationFailed = 'Error preparing video upload, please try again';
const uploadFailed = 'Error uploading video, check your connection';
const processingFailed = 'Error processing video, please make sure it is valid';

const cancelled = { outcome: 'cancelled' } as const;
const failure = (message: string) => ({ outcome: 'failed', message }) as const;

/**
 * Returns undefined if the signal aborted before the backend was asked. After that request it
 * returns the id even when an abort came meanwhile, since uploadVideo needs the id to abandon the
 * video.
 */
const prepare = async ({ api, uri, signal, onStatus }: Job) => {
  onStatus('Preparing...');
  const compressedUri = await compressVideo(uri, signal, fraction =>
    onStatus(`Preparing... ${formatFullPercent(fraction)}`),
  );
  const file = await openVideo(compressedUri);
  // Checked before the request, so that a cancelled upload doesn't register a video that would
  // have to be abandoned.
  if (signal.aborted) return undefined;
  onStatus('Uploading...');
  const { data } = await api.prepareVideoUpload({ videoSizeBytes: file.size, supportsDynamicUpload: true });
  return { file, prepared: data.result, videoId: data.result.videoId };
};

/**
 * Ready alone is not enough: without a URL, or with a width or height of 0, the video counts as
 * failed. An empty errorMessage falls back to the general text as well, because of the ||
 * operator. An embed that has just a sourceUrl gets the same text as its url, and the other way
 * round.
 */
const resultOf = (videoId: string, { state, embed, errorMessage }: UploadedVideoState): VideoUploadResult => {
  const url = embed?.url ?? embed?.sourceUrl;
  if (state !== 'ready' || !url || !embed?.width || !embed.height)
    return failure(errorMessage || processingFailed);
  const { width, height, sourceUrl = url } = embed;
  return { outcome: 'ready', videoId, embed: { ...embed, url, sourceUrl, width, height } };
};

/**
 * Ends when the state is no longer "processing" or the signal aborts. A check that throws is
 * reported and repeated after the pause, so a lost connection doesn't fail a video that is already
 * uploaded.
 */
const waitUntilProcessed = async ({ api, signal, onStatus }: Job, videoId: string) => {
  while (!signal.aborted) {
    try {
      const { video } = (await api.getVideoState({ videoId })).data.result;
      if (video.state !== 'processing') return resultOf(videoId, video);
      onStatus('Processing...');
    } catch (error) {
      trackError(new VideoStatusError({ error }));
    }
    await sleep(pollInterval);
  }
  return cancelled;
};

type Preparation = NonNullable<Awaited<ReturnType<typeof prepare>>>;

const send = async (job: Job, { file, prepared, videoId }: Preparation) => {
  const { signal, onStatus } = job;
  const onProgress = (fraction: number) => onStatus(`Uploading... ${formatFullPercent(fraction)}`);
  try {
    // Loaded on first use, and inside the try, so a module that can't be loaded also ends as a
    // failed upload.
    const { resumableUpload } = await import('./resumableUpload');
    await resumableUpload({ file, prepared, signal, onProgress });
  } catch (error) {
    // An error after an abort isn't worth a report, and uploadVideo replaces the failure returned
    // here with a cancellation.
    if (!signal.aborted) trackError(new VideoUploadError({ error }));
    return failure(uploadFailed);
  }
  return waitUntilProcessed(job, videoId);
};

/**
 * Compresses a local video, uploads it and waits until the backend has processed it. Never rejects: failures
 * are reported and come back with a text for the user. A video that doesn't end ready is abandoned.
 */
const uploadVideo = async (
  api: VideoApi,
  { uri, signal, onStatus }: VideoUploadOptions,
): Promise<VideoUploadResult> => {
  // Once the signal has aborted, the left side is true and the caller's callback is not reached.
  const job: Job = { api, uri, signal, onStatus: status => signal.aborted || onStatus?.(status) };
  let preparation: Preparation | undefined;
  try {
    preparation = await prepare(job);
  } catch (error) {
    // No id was returned at this point, so there is nothing to abandon.
    if (signal.aborted) return cancelled;
    trackError(new VideoPreparationError({ error }));
    // The backend's own message, such as one about the size, is preferred to the general text.
    return failure(getFirstApiErrorBody(error)?.message || preparationFailed);
  }
  if (!preparation) return cancelled;

  const sent = await send(job, preparation);
  // The abort may come during the last check, when sent is already ready. Turning it into a
  // cancellation also makes the condition below abandon the video.
  const result = signal.aborted ? cancelled : sent;
  // Nobody waits for this, and the backend expires what it isn't told about.
  if (result.outcome !== 'ready')
    api.abandonVideoUpload({ videoId: preparation.videoId }).catch(() => undefined);
  return result;
};

export const useUploadVideo = () => {
  const { apiClient } = useFamilyTools();
  return (options: VideoUploadOptions) => uploadVideo(apiClient, options);
};

/** Discards a ready video that won't be sent after all. */
export const useAbandonVideoUpload = defineWrite({ call: endpoint('abandonVideoUpload') });
