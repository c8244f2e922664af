import type { ImageProps } from 'expo-image';
import type { ReactNode } from 'react';
import { View, type ViewStyle } from 'react-native';
import { RemotePicture } from '@/platform/RemotePicture';
import { useFailedPicture } from './failedPictures';
import { imageRequestHeaders } from './imageRequestHeaders';
import { RemoteSvg } from './RemoteSvg';

/** A remote picture as it is, for rows that are recycled fast. */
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
  /** Drawn in the place of a picture that can't be loaded. */
  lastResort?: ReactNode;
}) => {
  const { failure, onError } = useFailedPicture(uri);
  const box = [{ width, height }, style];
  const fallback = <View style={box as ViewStyle[]}>{lastResort}</View>;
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
