/** The size in pixels of a remote picture, from any host: an element needs no permission to load it. */
export const measurePicture = (uri: string, _headers?: Record<string, string>) =>
  new Promise<{ width: number; height: number }>((resolve, reject) => {
    const picture = new Image();
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight });
    picture.onerror = () => reject(new Error('Unable to load the picture'));
    picture.src = uri;
  });
