/** A safe file name for a downloaded image; the URL can't cause path traversal. */
export const pictureFileName = (address: string) => {
  const segment = address.slice(address.lastIndexOf('/') + 1).replace(/[^A-Za-z0-9._-]/g, '_');
  if (!segment) return 'brimlark_image.png';
  return /\.(png|jpeg)$/.test(segment) ? segment : `${segment}.png`;
};
