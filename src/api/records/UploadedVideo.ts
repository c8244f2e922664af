/*
 * Types a video upload from its prepared endpoint to its processing state, whose embed may lack
 * any field of a `VideoEmbed`.
 */
import type { VideoEmbed } from './QuibEmbeds';

export type PreparedVideoUpload = {
  videoId: string;
  /** The resumable upload endpoint. */
  uploadUrl: string;
  headers?: Record<string, string>;
  metadata?: Record<string, string>;
};

export type UploadedVideoState = {
  state: 'processing' | 'ready' | 'failed';
  embed?: Partial<VideoEmbed> & { url?: string };
  errorMessage?: string;
};
