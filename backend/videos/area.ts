import { randomUUID } from 'node:crypto';
import type { UploadedVideoState } from '@/api/records/UploadedVideo';
import type { Area } from '../core/area';
import type { ViewerContext } from '../core/backend';
import { found, type Handlers, HttpError } from '../core/handler';
import { allVideos, embedOf, type Video } from './state';
import { serveVideos, tokenHeader, uploadPath } from './uploadServer';

const maxBytes = 500 * 1024 * 1024;
const maxDuration = 300_000;
const checksWhileProcessing = 2;

const ownVideo = ({ state, viewer }: ViewerContext, videoId: string) => {
  const video = allVideos(state).get(videoId);
  return found(video?.ownerZun === viewer.zun ? video : undefined, 'video');
};

const stateOf = (video: Video): UploadedVideoState => {
  if (video.checks <= checksWhileProcessing) return { state: 'processing' };
  if (!video.measurements) return { state: 'failed', errorMessage: 'Only MP4 and MOV videos are supported' };
  if (video.measurements.duration > maxDuration)
    return { state: 'failed', errorMessage: 'Video is longer than 5 minutes' };
  return { state: 'ready', embed: embedOf(video) };
};

const videoHandlers: Handlers = {
  prepareVideoUpload: ({ input: { videoSizeBytes: size }, state, viewer }) => {
    if (!Number.isInteger(size) || size <= 0) throw new HttpError(400, 'invalid_size', 'The video is empty');
    if (size > maxBytes) throw new HttpError(400, 'too_large', 'Video is larger than 500 MB');
    const [id, uploadToken] = [randomUUID(), randomUUID()];
    allVideos(state).set(id, { id, ownerZun: viewer.zun, size, uploadToken, isUploaded: false, checks: 0 });
    const headers = { [tokenHeader]: uploadToken };
    return { result: { videoId: id, uploadUrl: uploadPath, headers, metadata: { videoId: id } } };
  },

  getVideoState: context => {
    const video = ownVideo(context, context.input.videoId);
    if (video.isUploaded) video.checks += 1;
    return { result: { video: stateOf(video) } };
  },

  abandonVideoUpload: context => {
    allVideos(context.state).delete(ownVideo(context, context.input.videoId).id);
    return { result: {} };
  },
};

/** Stands in for the video service. */
export const videosArea: Area = {
  handlers: [videoHandlers],
  routes: { '* /_videos/*': serveVideos },
  appContext: () => ({ canUploadVideo: true }),
};
