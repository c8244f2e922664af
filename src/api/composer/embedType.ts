const imageExtensions = ['png', 'jpg', 'jpeg', 'gif'];
const videoExtensions = ['mp4', 'm4v', 'mkv', 'mov', 'avi', 'flv', 'webm'];

/** What a file is, by its name. A name without a dot is judged as a whole. */
export const getEmbedType = (fileName: string) => {
  const extension = fileName.slice(fileName.lastIndexOf('.') + 1).toLowerCase();
  if (!extension) return 'no-extension';
  if (imageExtensions.includes(extension)) return 'image';
  return videoExtensions.includes(extension) ? 'video' : 'unsupported';
};
