import { readVideoSeconds } from '@/platform/videoFile';

export const MAX_VIDEO_LENGTH_MINUTES = 5;
export const MAX_VIDEO_LENGTH_SECONDS = MAX_VIDEO_LENGTH_MINUTES * 60;

/** A video of unknown length passes: the backend checks it again. */
export const videoTooLong = (uri: string) =>
  readVideoSeconds(uri).then(
    seconds => Number.isFinite(seconds) && seconds > MAX_VIDEO_LENGTH_SECONDS,
    () => false,
  );
