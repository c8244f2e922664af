import { Image, type ImageProps } from 'expo-image';
import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useFailedPicture } from './failedPictures';
import { drawnImageUrl } from './imageAddresses';
import { imageRequestHeaders } from './imageRequestHeaders';
import { RemoteSvg } from './RemoteSvg';

const fade: ImageProps['transition'] = { duration: 150, skipOnCacheHit: 'memory' };

export type RemoteImageProps = Pick<
  ImageProps,
  | 'style'
  | 'contentFit'
  | 'contentPosition'
  | 'cachePolicy'
  | 'recyclingKey'
  | 'accessibilityLabel'
  | 'onLoad'
> & {
  uri?: string;
  width?: number;
  height?: number;
  containerStyle?: StyleProp<ViewStyle>;
  fallbackSource?: ImageProps['source'];
  /** Drawn when not even the fallback can be loaded. */
  lastResort?: ReactNode;
  shouldFadeIn?: boolean;
  /** Past the image service, in the size the picture has. */
  loadDirectly?: boolean;
  /** Where the picture is loaded from when the size that its width asks for won't do. */
  sizedUri?: string;
};

const widthIn = (style: ImageProps['style']) => {
  const width = StyleSheet.flatten(style)?.width;
  return typeof width === 'number' ? width : undefined;
};

export const RemoteImage = ({
  uri,
  width,
  height,
  style,
  containerStyle,
  contentFit = 'cover',
  cachePolicy = 'memory-disk',
  recyclingKey = uri,
  fallbackSource,
  lastResort = null,
  shouldFadeIn = true,
  loadDirectly,
  sizedUri,
  accessibilityLabel,
  ...properties
}: RemoteImageProps) => {
  const { width: windowWidth } = useWindowDimensions();
  const { failure, onError } = useFailedPicture(uri);
  const [isFallbackBroken, setIsFallbackBroken] = useState(false);
  const box = [{ width, height }, style];
  const shared = {
    ...properties,
    style: box,
    contentFit,
    cachePolicy,
    transition: shouldFadeIn ? fade : null,
    accessible: accessibilityLabel !== undefined,
    accessibilityRole: accessibilityLabel === undefined ? undefined : ('image' as const),
    accessibilityLabel,
  };

  const draw = () => {
    if (uri && failure === 'svg') return <RemoteSvg uri={uri} style={box} contentFit={contentFit} />;
    if (uri && !failure) {
      const drawnWidth = width ?? widthIn(style) ?? windowWidth;
      const source = {
        uri: sizedUri ?? drawnImageUrl({ url: uri, width: drawnWidth, loadDirectly }),
        headers: imageRequestHeaders,
      };
      return <Image {...shared} source={source} recyclingKey={recyclingKey} onError={onError} />;
    }
    if (fallbackSource && !isFallbackBroken) {
      return (
        <Image
          {...shared}
          source={fallbackSource}
          recyclingKey="fallback"
          onError={() => setIsFallbackBroken(true)}
        />
      );
    }
    return lastResort ?? <View style={box as StyleProp<ViewStyle>} />;
  };
  return containerStyle ? <View style={containerStyle}>{draw()}</View> : draw();
};
