/**
 * Reads a chosen video in a browser. `openVideo` fetches the whole file into memory as a Blob,
 * which also supplies its size and type, while the length comes from a detached video element.
 */
export const openVideo = async (uri: string) => {
  const data = await (await fetch(uri)).blob();
  return { data, size: data.size, type: data.type, name: '' };
};

export const readVideoSeconds = (uri: string) =>
  new Promise<number>((resolve, reject) => {
    const video = document.createElement('video');
    video.preload = 'metadata';
    // Both handlers are in place before `src` starts the load.
    video.onloadedmetadata = () => resolve(video.duration);
    video.onerror = () => reject(new Error('Unable to read the video'));
    video.src = uri;
  });

/** A browser sends the video as it is. */
export const compressVideo = async (
  uri: string,
  _signal: AbortSignal,
  _onProgress: (fraction: number) => void,
) => uri;
