/*
 * Draws a remote image in a square whose corner radius is half its side, which makes a circle: a
 * `diameter` of 80 gets a radius of 40. The theme's muted color lies behind it.
 */
import { defaultAvatarSource } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A channel's image as a circle. */
export const ChannelPicture = ({
  imageUrl,
  diameter,
  fallbackSource = defaultAvatarSource,
}: {
  imageUrl?: string;
  diameter: number;
  fallbackSource?: typeof defaultAvatarSource;
}) => {
  const { colors } = useTheme();
  return (
    <RemoteImage
      uri={imageUrl}
      width={diameter}
      height={diameter}
      fallbackSource={fallbackSource}
      shouldFadeIn={false}
      style={{ borderRadius: diameter / 2, backgroundColor: colors.bgMuted }}
    />
  );
};
