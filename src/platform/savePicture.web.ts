/*
 * Fetches the picture as a blob and clicks an unattached link to it, so that the browser saves it
 * as a file.
 */
import { pictureFileName } from './pictureFileName';

export const mayAddToPhotos = async () => true;

/** In browsers, saving an image downloads it. */
export const savePicture = async (address: string) => {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`The picture could not be fetched: ${response.status}`);
  const link = document.createElement('a');
  link.href = URL.createObjectURL(await response.blob());
  link.download = pictureFileName(address);
  link.click();
  // Revoking at once could cut off the download that the click has just started.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
};
