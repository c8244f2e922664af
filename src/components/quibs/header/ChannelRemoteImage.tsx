/*
 * Shows a channel's image as a circle whose diameter follows from the place it appears in. The
 * layout size is converted to device pixels, so the requested image matches the screen's density.
 */
import { PixelRatio } from 'react-native';
import { defaultAvatarUrl, getSpecificallySizedImageUrl } from '@/components/images/imageAddresses';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * Layout sizes, not pixels. A place that isn't listed gets the fallback of 16.
 */
const diameters: Record<string, number | undefined> = {
  feed: 15,
  threads: 20,
  'composer-quick-selector': 20,
  'paid-invite-share': 24,
  'composer-selector-large': 40,
  'paid-invite-channel-selector': 40,
};

/** Where a channel's image or tag appears, which determines its size. */
export type ChannelImageSize =
  | 'feed'
  | 'threads'
  | 'composer-quick-selector'
  | 'paid-invite-share'
  | 'composer-selector-large'
  | 'paid-invite-channel-selector'
  | (string & {});

export const ChannelRemoteImage = ({
  channelImageUrl,
  size,
}: {
  channelImageUrl?: string;
  size: ChannelImageSize;
}) => {
  const { colors } = useTheme();
  const diameter = diameters[size] ?? 16;
  // On a screen with a density of 3, 'feed' has a diameter of 15 and asks for 45 by 45 pixels.
  const pixels = PixelRatio.getPixelSizeForLayoutSize(diameter);
  // An empty address counts as missing too and gets the default avatar.
  const uri = getSpecificallySizedImageUrl({
    staticRaster: channelImageUrl || defaultAvatarUrl,
    w: pixels,
    h: pixels,
  });
  return (
    <SimplerRemoteImage
      uri={uri}
      recyclingKey={uri}
      width={diameter}
      height={diameter}
      contentFit="cover"
      style={{ borderRadius: diameter / 2, backgroundColor: colors.bgMuted }}
    />
  );
};
