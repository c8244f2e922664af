/*
 * Loads a remote image in a size that suits its box and works through replacements when that
 * fails. The first attempt uses the resized URL. After an error, useFailedPicture finds the cause
 * and triggers a new render, which draws either the original file as an SVG or the fallback image,
 * and after that the last resort.
 */
import { Image, type ImageProps } from 'expo-image';
import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { RemotePicture } from '@/platform/RemotePicture';
import { fadeIn } from './fadeIn';
import { useFailedPicture } from './failedPictures';
import { displayImageUrl } from './imageAddresses';
import { imageRequestHeaders } from './imageRequestHeaders';
import { RemoteSvg } from './RemoteSvg';

type RemoteImageProps = Pick<
  ImageProps,
  'style' | 'contentFit' | 'cachePolicy' | 'recyclingKey' | 'accessibilityLabel'
> & {
  uri?: string;
  contentPosition?: 'top left';
  width?: number;
  height?: number;
  containerStyle?: StyleProp<ViewStyle>;
  fallbackSource?: ImageProps['source'];
  /** Rendered when the fallback image fails too. */
  lastResort?: ReactNode;
  shouldFadeIn?: boolean;
  /** Bypasses the image service and loads the original size. */
  loadDirectly?: boolean;
  /** Overrides the resized URL that is derived from the width. */
  sizedUri?: string;
  onError?: () => void;
};

/**
 * A width such as '100%' says nothing about pixels, so it counts as unknown.
 */
const widthIn = (style: ImageProps['style']) => {
  const width = StyleSheet.flatten(style)?.width;
  return typeof width === 'number' ? width : undefined;
};

/** The placeholder for an image that failed to load. */
const Fallback = ({ lastResort, ...props }: ImageProps & { lastResort: ReactNode }) => {
  const [isBroken, setIsBroken] = useState(false);
  if (props.source && !isBroken)
    return <Image {...props} recyclingKey="fallback" onError={() => setIsBroken(true)} />;
  // Without a last resort, an empty view in the same style keeps the layout from collapsing.
  return lastResort ?? <View style={props.style as StyleProp<ViewStyle>} />;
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
  lastResort,
  shouldFadeIn = true,
  loadDirectly,
  sizedUri,
  // Without a label, browsers read out the image URL.
  accessibilityLabel = '',
  onError,
  ...props
}: RemoteImageProps) => {
  const { width: windowWidth } = useWindowDimensions();
  // Looked up by the original URI and not the resized one, because the original's content type
  // decides whether this is an SVG.
  const { failure, onError: examineFailure } = useFailedPicture(uri);
  const box = [{ width, height }, style];
  // Used by the picture and its fallback alike, so both have the same box, fit and label.
  const shared = {
    ...props,
    style: box,
    contentFit,
    cachePolicy,
    transition: shouldFadeIn ? fadeIn : null,
    accessible: !!accessibilityLabel,
    accessibilityRole: accessibilityLabel ? ('image' as const) : undefined,
    accessibilityLabel,
  };

  const draw = () => {
    // The key resets isBroken when the URI changes. Otherwise a recycled view would skip the
    // fallback image for its next picture.
    const fallback = <Fallback key={uri} {...shared} source={fallbackSource} lastResort={lastResort} />;
    if (!uri || failure === 'broken') return fallback;
    if (failure === 'svg')
      return <RemoteSvg uri={uri} style={box} contentFit={contentFit} fallback={fallback} />;
    // The window width is the last choice, so an image without a numeric width is requested at
    // full-screen size.
    const renderedWidth = width ?? widthIn(style) ?? windowWidth;
    // A given sizedUri takes precedence over loadDirectly too. Otherwise a width of 100 at a pixel
    // density of 3 requests w=300.
    const source = {
      uri: sizedUri ?? displayImageUrl({ url: uri, width: renderedWidth, loadDirectly }),
      headers: imageRequestHeaders,
    };
    // The caller hears of the error at once, before the cause is known, so onError also runs for
    // an SVG that is displayed afterwards.
    const onLoadError = () => {
      void examineFailure();
      onError?.();
    };
    return <RemotePicture {...shared} source={source} recyclingKey={recyclingKey} onError={onLoadError} />;
  };
  // The extra view exists just for containerStyle and wraps whichever stage is drawn.
  return containerStyle ? <View style={containerStyle}>{draw()}</View> : draw();
};
