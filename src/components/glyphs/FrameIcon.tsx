import type { ColorValue } from 'react-native';
import Svg, { Rect } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

const corners = [
  [3, 3],
  [14, 3],
  [14, 14],
  [3, 14],
] as const;

/** The sign of the mini apps: four tiles. */
export const FrameIcon = ({
  size = 24,
  color,
  fill = false,
  strokeWidth = 2,
}: {
  size?: number;
  color?: ColorValue;
  fill?: boolean;
  strokeWidth?: number;
}) => {
  const { colors } = useTheme();
  const stroke = color ?? colors.textDefault;
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" accessible={false} aria-hidden>
      {corners.map(([x, y]) => (
        <Rect
          key={`${x},${y}`}
          x={x}
          y={y}
          width={7}
          height={7}
          rx={1}
          fill={fill ? stroke : 'none'}
          stroke={stroke}
          strokeWidth={strokeWidth}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      ))}
    </Svg>
  );
};
