import { useTheme } from '@/components/theme/ThemeProvider';
import { defaultAvatarSource } from './imageAddresses';
import { RemoteImage } from './RemoteImage';

/** The square image of a channel or a feed. */
export const FeedImage = ({
  size,
  imageUrl,
  dimmed = false,
}: {
  size: number;
  imageUrl?: string;
  dimmed?: boolean;
}) => {
  const { colors, styles } = useTheme();
  return (
    <RemoteImage
      uri={imageUrl}
      width={size}
      height={size}
      fallbackSource={defaultAvatarSource}
      style={[
        styles.border,
        { borderRadius: Math.min(12, size / 4), backgroundColor: colors.bgMuted, opacity: dimmed ? 0.7 : 1 },
      ]}
    />
  );
};
