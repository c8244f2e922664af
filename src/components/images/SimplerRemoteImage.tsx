import { Image, type ImageProps } from 'expo-image';
import { View, type ViewStyle } from 'react-native';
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
}: Pick<ImageProps, 'style' | 'contentFit' | 'recyclingKey'> & {
  uri?: string;
  width?: number;
  height?: number;
}) => {
  const { failure, onError } = useFailedPicture(uri);
  const box = [{ width, height }, style];
  if (!uri || failure === 'broken') return <View style={box as ViewStyle[]} />;
  if (failure === 'svg') return <RemoteSvg uri={uri} style={box} contentFit={contentFit} />;
  return (
    <Image
      source={{ uri, headers: imageRequestHeaders }}
      style={box}
      contentFit={contentFit}
      recyclingKey={recyclingKey}
      onError={onError}
    />
  );
};
