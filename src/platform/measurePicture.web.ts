/** A remote image's size in pixels. Uses an image element, which isn't subject to CORS. */
export const measurePicture = (uri: string, _headers?: Record<string, string>) =>
  new Promise<{ width: number; height: number }>((resolve, reject) => {
    const picture = new Image();
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight });
    picture.onerror = () => reject(new Error('Unable to load the picture'));
    picture.src = uri;
  });
