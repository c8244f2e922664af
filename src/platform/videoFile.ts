import { File } from 'expo-file-system';
import { getVideoMetaData, Video } from 'react-native-compressor';

const minBytesToCompress = 10 * 1024 * 1024;

/** The file's own types leave these fields out when they are read for a browser. */
const fileAt = (uri: string) => new File(uri) as unknown as { size: number; type: string; name: string };

/** The upload client reads a phone's file by its URI, without copying it into JavaScript memory. */
export const openVideo = async (uri: string) => {
  const { size, type, name } = fileAt(uri);
  return { data: { uri } as unknown as Blob, size, type: type || 'video/mp4', name };
};

export const readVideoSeconds = async (uri: string) => Number((await getVideoMetaData(uri)).duration);

/** Resolves to the URI of the compressed file. Small files are left as they are. */
export const compressVideo = async (
  uri: string,
  signal: AbortSignal,
  onProgress: (fraction: number) => void,
) => {
  // Android's manual mode ignores the compressor's own minimum size.
  if (fileAt(uri).size < minBytesToCompress) return uri;
  return Video.compress(
    uri,
    {
      compressionMethod: 'manual',
      bitrate: 3_000_000,
      maxSize: 1920,
      getCancellationId: id => signal.addEventListener('abort', () => Video.cancelCompression(id)),
    },
    onProgress,
  );
};
