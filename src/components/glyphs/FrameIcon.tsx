/*
 * Places four rounded squares in a LineDrawing, outlined or filled in one color.
 */
import { Rect } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';
import { type DrawingProps, LineDrawing } from './LineDrawing';

/**
 * The upper left corner of each tile. Tiles are 7 wide, so they span 3 to 10 and 14 to 21, with a
 * gap of 4 and a margin of 3.
 */
const corners = [
  [3, 3],
  [14, 3],
  [14, 14],
  [3, 14],
] as const;

/** The mini apps icon: four tiles. */
export const FrameIcon = ({
  size,
  color,
  fill = false,
  strokeWidth = 2,
}: DrawingProps & { fill?: boolean; strokeWidth?: number }) => {
  const { colors } = useTheme();
  // Resolved here, not left to LineDrawing, because the fill needs the same color.
  const stroke = color ?? colors.textDefault;
  return (
    <LineDrawing size={size} color={stroke} strokeWidth={strokeWidth}>
      {corners.map(([x, y]) => (
        <Rect key={`${x},${y}`} x={x} y={y} width={7} height={7} rx={1} fill={fill ? stroke : 'none'} />
      ))}
    </LineDrawing>
  );
};
