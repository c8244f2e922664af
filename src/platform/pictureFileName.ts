/** The name under which a picture from the network is stored: nothing in the address can lead elsewhere. */
export const pictureFileName = (address: string) => {
  const segment = address.slice(address.lastIndexOf('/') + 1).replace(/[^A-Za-z0-9._-]/g, '_');
  if (!segment) return 'brimlark_image.png';
  return /\.(png|jpeg)$/.test(segment) ? segment : `${segment}.png`;
};
