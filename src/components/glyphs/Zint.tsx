import type { ColorValue } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

const namedSizes = { default: 19, small: 9, base: 14, md: 16 };

/** The sign of the in-app currency: a coin with its letter cut out. */
export const Zint = ({
  fill,
  size = 'default',
}: {
  fill?: ColorValue;
  size?: keyof typeof namedSizes | number;
}) => {
  const { colors } = useTheme();
  const points = typeof size === 'number' ? size : namedSizes[size];
  return (
    <Svg width={points} height={points} viewBox="0 0 24 24" accessible={false} aria-hidden>
      <Path
        fill={fill ?? colors.textAction}
        fillRule="evenodd"
        d="M12 0a12 12 0 1 1 0 24a12 12 0 1 1 0-24zM7.2 6.2H17a.8.8 0 0 1 .8.8v1.7a1.6 1.6 0 0 1-.6 1.25L11.3 15h5.5a.8.8 0 0 1 .8.8V17a.8.8 0 0 1-.8.8H7a.8.8 0 0 1-.8-.8v-1.7a1.6 1.6 0 0 1 .6-1.25L12.7 9H7.2a.8.8 0 0 1-.8-.8V7a.8.8 0 0 1 .8-.8z"
      />
    </Svg>
  );
};
