import { Image, type ImageProps } from 'expo-image';
import { type ReactNode, useState } from 'react';
import { imageRequestHeaders } from './imageRequestHeaders';

type RemoteSvgProps = Pick<ImageProps, 'style' | 'contentFit'> & {
  uri: string;
  /** Rendered when the file can't be decoded. */
  fallback: ReactNode;
};

/**
 * An SVG loaded directly, since the image service doesn't take them. The markup is untrusted: it goes to the platform's
 * image decoder only, and must never be turned into elements.
 */
export const RemoteSvg = ({ uri, style, contentFit, fallback }: RemoteSvgProps) => {
  const [failedUri, setFailedUri] = useState<string>();
  if (failedUri === uri) return fallback;
  return (
    <Image
      key={uri}
      source={{ uri, headers: imageRequestHeaders }}
      style={style}
      contentFit={contentFit}
      cachePolicy="memory-disk"
      accessibilityLabel=""
      onError={() => setFailedUri(uri)}
    />
  );
};
