import type { VideoEmbed } from '@/api/records/QuibEmbeds';
import { defineState, type State } from '../core/state';
import { mediaUrl } from '../pictures/media';
import type { Measurements } from './measure';

export type Video = {
  id: string;
  ownerZun: number;
  size: number;
  /** Authorizes the upload requests, which carry no auth token. */
  uploadToken: string;
  isUploaded: boolean;
  /** Absent for a file that is no video. */
  measurements?: Measurements;
  /** How often the state was read since the upload ended. */
  checks: number;
};

export const allVideos = defineState(() => new Map<string, Video>());

/** There is no decoder here to take a still with, so every video gets the same poster. */
export const embedOf = ({ id, measurements }: Video): VideoEmbed & { url: string } => {
  const url = `/_videos/${id}.mp4`;
  return { url, sourceUrl: url, thumbnailUrl: mediaUrl('film-frame.jpg'), ...measurements };
};

/** The uploaded, playable video that a URL names. */
export const videoAt = (state: State, url: string) => {
  const video = allVideos(state).get(/\/_videos\/([\w-]+)\.mp4$/.exec(url)?.[1] ?? '');
  return video?.measurements && video;
};
