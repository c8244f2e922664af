import { type DetailedError, Upload } from 'tus-js-client';
import type { PreparedVideoUpload } from '@/api/records/UploadedVideo';

type VideoFile = { data: Blob; type: string; name?: string };

const defaultPace = {
  chunkSize: 5_242_880,
  retryDelays: [0, 3_000, 5_000, 10_000, 20_000],
  /** Longer than the longest retry delay, during which nothing moves either. */
  stallTimeout: 30_000,
  maxStalls: 3,
};

type Options = {
  file: VideoFile;
  prepared: PreparedVideoUpload;
  signal: AbortSignal;
  onProgress: (fraction: number) => void;
  pace?: Partial<typeof defaultPace>;
};

/** Replaces the library's rule, which gives up at once while a browser reports that it is offline. */
const isWorthRetrying = ({ originalResponse }: DetailedError) => {
  const status = originalResponse?.getStatus() ?? 0;
  return status < 400 || status >= 500 || status === 409 || status === 423;
};

/** Sends a file with the tus protocol, resuming after a broken or stalled connection. Load it on first use. */
export const resumableUpload = ({ file, prepared, signal, onProgress, pace }: Options) =>
  new Promise<void>((resolve, reject) => {
    const { chunkSize, retryDelays, stallTimeout, maxStalls } = { ...defaultPace, ...pace };
    let watchdog: ReturnType<typeof setTimeout> | undefined;
    let stalls = 0;
    let hasEnded = false;

    const end = () => {
      hasEnded = true;
      clearTimeout(watchdog);
      signal.removeEventListener('abort', cancel);
    };
    const fail = (error: unknown) => {
      end();
      reject(error);
      // The server drops what it has received. If it can't be reached, the upload expires there.
      upload.abort(true).catch(() => undefined);
    };
    const cancel = () => fail(new Error('The upload was cancelled'));

    // The library never notices a connection that stays open without moving.
    const watch = () => {
      clearTimeout(watchdog);
      if (!hasEnded) watchdog = setTimeout(() => void restart().catch(fail), stallTimeout);
    };
    const restart = async () => {
      stalls += 1;
      if (stalls > maxStalls) throw new Error('The upload stalled');
      await upload.abort();
      start();
    };
    const start = () => {
      if (hasEnded) return;
      watch();
      upload.start();
    };

    const upload = new Upload(file.data, {
      endpoint: prepared.uploadUrl,
      headers: prepared.headers ?? {},
      metadata: { filetype: file.type, ...(file.name && { name: file.name }), ...prepared.metadata },
      chunkSize,
      retryDelays,
      storeFingerprintForResuming: false,
      onShouldRetry: error => {
        watch();
        return !hasEnded && isWorthRetrying(error);
      },
      onProgress: (sent, total) => {
        watch();
        if (!hasEnded) onProgress(total ? sent / total : 0);
      },
      onChunkComplete: () => {
        stalls = 0;
      },
      onSuccess: () => {
        end();
        resolve();
      },
      onError: fail,
    });

    signal.addEventListener('abort', cancel);
    if (signal.aborted) cancel();
    else start();
  });
