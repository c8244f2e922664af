import { useEffect, useRef } from 'react';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import type { MediaMessage } from '@/state/directQuibs/MediaPreviews';
import type { Upload } from './uploads';

export type MediaSending = {
  upload: Upload;
  /** The toast after a failed upload. */
  failure: string;
  onUploaded: (message: MediaMessage) => Promise<void>;
};

/** Bubbles recognise a photo or video by the URL at the start of the text. */
const mediaMessage = (url: string, caption: string) => `${url} ${caption.trim()}`.trimEnd();

/** One attempt at a time. Unmounting aborts it, so a late result can't reach another conversation. */
export const useSendMedia = ({ upload, failure, onUploaded }: MediaSending) => {
  const toast = useRootToast();
  const attempt = useRef<AbortController>(undefined);
  useEffect(() => () => attempt.current?.abort(), []);

  return useAsyncAction(async (caption: string) => {
    attempt.current = new AbortController();
    const { signal } = attempt.current;
    const uploaded = await upload(signal).catch(error => void trackError(error));
    if (signal.aborted) return;
    if (uploaded)
      await onUploaded({ message: mediaMessage(uploaded.url, caption), metadata: uploaded.metadata });
    else toast.show(failure, { type: 'danger' });
  });
};
