/*
 * Loads a remote image exactly as addressed, without resizing, so callers pass a URL that already
 * has the right size. It shares the failure lookup and the SVG path with RemoteImage but has no
 * fallback image, fade or label.
 */
import type { ImageProps } from 'expo-image';
import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { RemotePicture } from '@/platform/RemotePicture';
import { useFailedPicture } from './failedPictures';
import { imageRequestHeaders } from './imageRequestHeaders';
import { RemoteSvg } from './RemoteSvg';

/** A plain remote image, for rows that are recycled quickly. */
export const SimplerRemoteImage = ({
  uri,
  width,
  height,
  style,
  contentFit = 'cover',
  recyclingKey = uri,
  lastResort = null,
}: Pick<ImageProps, 'style' | 'contentFit' | 'recyclingKey'> & {
  uri?: string;
  width?: number;
  height?: number;
  /** Rendered when the image fails to load. */
  lastResort?: ReactNode;
}) => {
  const { failure, onError } = useFailedPicture(uri);
  const box = [{ width, height }, style];
  // The last resort sits inside a box of the image's size, so a failure doesn't shift the layout.
  const fallback = <View style={box as ViewStyle[]}>{lastResort}</View>;
  // A missing or empty URI is treated like a broken image, without a request.
  if (!uri || failure === 'broken') return fallback;
  if (failure === 'svg')
    return <RemoteSvg uri={uri} style={box} contentFit={contentFit} fallback={fallback} />;
  return (
    <RemotePicture
      source={{ uri, headers: imageRequestHeaders }}
      style={box}
      contentFit={contentFit}
      cachePolicy="memory-disk"
      accessibilityLabel=""
      recyclingKey={recyclingKey}
      onError={onError}
    />
  );
};
