/*
 * Shows a remote image at a given height once its dimensions are known, with a plain box until
 * then. The same resized URL is measured and displayed.
 */
import { useEffect, useState } from 'react';
import { PixelRatio, View } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { getImageAspectRatio, resizedImageUrl } from './imageAddresses';
import { getMeasuredDimensions, manuallyFetchDimensions } from './imageDimensions';
import { RemoteImage } from './RemoteImage';

const useMeasuredDimensions = (uri: string) => {
  const [last, setLast] = useState<{ uri: string; width: number; height: number }>();
  useEffect(() => {
    // Cleared on cleanup, so a slow answer for an earlier URI can't replace the current one.
    let isCurrent = true;
    void manuallyFetchDimensions({ uri }).then(dimensions => {
      if (isCurrent) setLast({ uri, ...dimensions });
    });
    return () => {
      isCurrent = false;
    };
  }, [uri]);
  // After a URI change the state still holds the previous image for a while, hence the comparison.
  return last?.uri === uri ? last : getMeasuredDimensions({ uri });
};

/** A rounded image with a fixed height and a width that follows its aspect ratio. */
export const AutosizedRemoteImageWithAspectRatios = ({
  uri,
  height,
  maxWidth,
}: {
  uri: string;
  height: number;
  maxWidth: number;
}) => {
  const { colors, atoms } = useTheme();
  const source = resizedImageUrl(uri, { h: PixelRatio.getPixelSizeForLayoutSize(height) });
  const size = useMeasuredDimensions(source);
  const ratio = getImageAspectRatio({ w: size?.width, h: size?.height });
  // A height of 200 and a ratio of 1.5 give a width of 300, or 250 if maxWidth is 250. Before
  // measurement the ratio is 1.
  const box = [
    atoms.roundedLg,
    { height, width: Math.min(height * ratio, maxWidth), backgroundColor: colors.bgMuted },
  ];
  if (!size) return <View style={box} />;
  return <RemoteImage uri={uri} sizedUri={source} style={box} />;
};
