/*
 * Shows a square remote image with a border and rounded corners, falling back to the default
 * avatar.
 */
import { useTheme } from '@/components/theme/ThemeProvider';
import { defaultAvatarSource } from './imageAddresses';
import { RemoteImage } from './RemoteImage';

/** The square image of a channel or a feed. */
export const FeedImage = ({ size, imageUrl }: { size: number; imageUrl?: string }) => {
  // The corner radius is a quarter of the size up to 12: a size of 40 gets 10, a size of 64 gets
  // 12.
  const { colors, atoms } = useTheme();
  return (
    <RemoteImage
      uri={imageUrl}
      width={size}
      height={size}
      fallbackSource={defaultAvatarSource}
      style={[atoms.border, { borderRadius: Math.min(12, size / 4), backgroundColor: colors.bgMuted }]}
    />
  );
};
