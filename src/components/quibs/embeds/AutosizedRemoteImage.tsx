/*
 * Shows a remote image, uncropped, in a box whose height is given and whose width comes from
 * layout. The image needs a width in numbers, so the first render is just the coloured box and the
 * image follows once the box has been measured.
 */
import { useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { RemoteImage } from '@/components/images/RemoteImage';
import { useTheme } from '@/components/theme/ThemeProvider';
import { clipped } from '@/platform/clipped';

/** A box of a fixed height that shows the whole image, as large as it fits. */
export const AutosizedRemoteImage = ({
  height,
  imageUrl,
  shouldFadeIn = true,
  style,
}: {
  height: number;
  imageUrl: string;
  shouldFadeIn?: boolean;
  style?: StyleProp<ViewStyle>;
}) => {
  const { colors } = useTheme();
  // Undefined until the first layout; later layouts update it, so the image follows a resized box.
  const [width, setWidth] = useState<number>();
  return (
    <View
      style={[{ height, ...clipped, backgroundColor: colors.bgAppEnd }, style]}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      {width !== undefined && (
        <RemoteImage
          uri={imageUrl}
          width={width}
          height={height}
          contentFit="contain"
          recyclingKey={imageUrl}
          shouldFadeIn={shouldFadeIn}
        />
      )}
    </View>
  );
};
