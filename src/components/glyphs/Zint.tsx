/*
 * Draws a round currency icon as one scalable path, in a named size or any number of points.
 */
import type { ColorValue } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

const namedSizes = { default: 19, small: 9, base: 14, md: 16 };

/** The in-app currency icon: a coin with its letter cut out. */
export const Zint = ({
  fill,
  size = 'default',
}: {
  fill?: ColorValue;
  size?: keyof typeof namedSizes | number;
}) => {
  const { colors } = useTheme();
  // A number is taken as it is, while a name is looked up, so 'small' gives 9.
  const points = typeof size === 'number' ? size : namedSizes[size];
  // The first subpath is the disc and the second the letter inside it. With the even-odd rule the
  // inner one becomes a hole, whichever way it is wound, and the background shows through.
  return (
    <Svg width={points} height={points} viewBox="0 0 24 24" aria-hidden>
      <Path
        fill={fill ?? colors.textAction}
        fillRule="evenodd"
        d="M12 0a12 12 0 1 1 0 24a12 12 0 1 1 0-24zM6.6 7.2Q6.6 6.3 7.5 6.3L16.5 6.3Q17.4 6.3 17.4 7.2L17.4 8.5Q17.4 9.4 16.71 9.98L11.2 14.6L16.5 14.6Q17.4 14.6 17.4 15.5L17.4 16.8Q17.4 17.7 16.5 17.7L7.5 17.7Q6.6 17.7 6.6 16.8L6.6 15.5Q6.6 14.6 7.29 14.02L12.8 9.4L7.5 9.4Q6.6 9.4 6.6 8.5z"
      />
    </Svg>
  );
};
