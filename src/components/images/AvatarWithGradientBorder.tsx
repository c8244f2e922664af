import { StyleSheet } from 'react-native';
import { Gradient } from '@/platform/Gradient';
import { Avatar, type AvatarProps } from './Avatar';
import { defaultThumbnailDiameter } from './imageAddresses';

// From #DEAEEB to #6944BA, eased at both ends so that the ring shows no seam.
export const haloGradient = ['#DEAEEB', '#CC9DE3', '#A479D3', '#7B55C2', '#6944BA'] as const;

/** How much smaller than its ring the image is. */
const ringSpace = (diameter: number, extraPadding = false) => {
  if (extraPadding) return 6;
  return diameter <= 20 ? 2 : 4;
};

export const AvatarWithGradientBorder = ({
  diameter = defaultThumbnailDiameter,
  extraPadding,
  style,
  ...props
}: AvatarProps & { extraPadding?: boolean }) => (
  <Gradient
    colors={haloGradient}
    style={[styles.ring, { width: diameter, height: diameter, borderRadius: diameter / 2 }, style]}
  >
    <Avatar {...props} diameter={diameter - ringSpace(diameter, extraPadding)} border={false} />
  </Gradient>
);

const styles = StyleSheet.create({ ring: { alignItems: 'center', justifyContent: 'center' } });
