import { defineState } from '../core/state';

export type Upload = { type: string; bytes: Uint8Array };

/** By id; undefined from when the upload URL is issued until the file arrives. */
export const allUploads = defineState(() => new Map<string, Upload | undefined>());
