/*
 * Draws the logo from three vector shapes on a 100 by 100 grid, coloured from the theme and scaled
 * to the asked size: at length 130, one grid unit is 1.3 wide.
 */
import Svg, { Circle, Path } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

/** The logo, in a square of the given size. */
export const LogoFull = ({ length }: { length: number }) => {
  const { dark, colors } = useTheme();
  const body = dark ? colors.textLink : colors.actionPrimary;
  // The light theme's wing is 60% opaque, so the body shows through it; the dark theme's is solid.
  const wing = dark ? { fill: colors.actionPrimary } : { fill: colors.textLight, fillOpacity: 0.6 };
  return (
    <Svg width={length} height={length} viewBox="0 0 100 100" aria-hidden>
      <Path
        fill={body}
        d="M12 49C30 53.5 50.5 53 52.5 36A16.5 16.5 0 0 1 85 33.5L95 38.5L85.3 43C86 66 72 83 51 83C30 83 16 69 12 49Z"
      />
      <Path {...wing} d="M27.5 58.5C41 61 56 58.5 62 46.5C66 60 57 73.5 44 73.5C35 73.5 29 67 27.5 58.5Z" />
      <Circle cx={71.5} cy={34.5} r={2.9} fill={colors.bgAppStart} />
    </Svg>
  );
};
