import { defaultAvatarSource } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A mini app's square icon. */
export const FrameIconImage = ({ imageUrl, size }: { imageUrl?: string; size: number }) => {
  const { atoms } = useTheme();
  return (
    <RemoteImage
      uri={imageUrl}
      width={size}
      height={size}
      fallbackSource={defaultAvatarSource}
      style={[atoms.border, { borderRadius: size / 5 }]}
    />
  );
};
