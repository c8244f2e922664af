/*
 * Draws an outline icon in the theme's default text colour and hides it from screen readers. The
 * shapes sit on a 24-unit grid, so at size 20 the stroke of 1.8 comes out 1.5 wide.
 */
import Svg, { Circle, Path } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A book with a key on its cover. */
export const BookKeyIcon = ({ size = 20 }: { size?: number }) => {
  const { colors } = useTheme();
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={colors.textDefault}
      strokeWidth={1.8}
      strokeLinecap="round"
      strokeLinejoin="round"
      accessible={false}
      aria-hidden
    >
      <Path d="M4 18.7V5.5A2.5 2.5 0 0 1 6.5 3H19a1 1 0 0 1 1 1v16a1 1 0 0 1-1 1H6.3A2.3 2.3 0 0 1 6.3 16.4H20" />
      <Circle cx={9.4} cy={9.7} r={1.9} />
      <Path d="M11.3 9.7h5v2M14 9.7v1.6" />
    </Svg>
  );
};
