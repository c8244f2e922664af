import type { ColorValue } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

type DrawingProps = { size?: number; color?: ColorValue };

/** A struck-out wireless signal. */
export const NoConnectionIcon = ({ size = 24, color }: DrawingProps) => {
  const { colors } = useTheme();
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color ?? colors.textMuted}
      strokeWidth={1.75}
      strokeLinecap="round"
      accessible={false}
      aria-hidden
    >
      <Path d="M3.5 3.5l17 17" />
      <Path d="M8.8 16.1A4.6 4.6 0 0 1 12.1 14.8" />
      <Path d="M5.5 12.6A9.4 9.4 0 0 1 8.1 10.8M12.7 10A9.4 9.4 0 0 1 18.5 12.6" />
      <Path d="M2.1 9.2A14.2 14.2 0 0 1 4.6 7.3M8.4 5.7A14.2 14.2 0 0 1 21.9 9.2" />
      <Circle cx={12} cy={19.3} r={0.6} fill={color ?? colors.textMuted} />
    </Svg>
  );
};

/** The sign of a starter pack: a stack of cards with a person on the first. */
export const Icon = ({ size = 24, color }: DrawingProps) => {
  const { colors } = useTheme();
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color ?? colors.textDefault}
      strokeWidth={1.6}
      strokeLinecap="round"
      strokeLinejoin="round"
      accessible={false}
      aria-hidden
    >
      <Path d="M8 2.5h8" />
      <Path d="M5.75 5.75h12.5" />
      <Rect x={3.5} y={9} width={17} height={12.5} rx={2.75} />
      <Circle cx={12} cy={13.4} r={1.7} />
      <Path d="M8.6 18.6a3.5 3.5 0 0 1 6.8 0" />
    </Svg>
  );
};
