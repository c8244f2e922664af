/*
 * Defines two stroked icons on a shared LineDrawing base, each with its own stroke width.
 */
import { Circle, Path, Rect } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';
import { type DrawingProps, LineDrawing } from './LineDrawing';

/** A struck-out wireless signal. */
export const NoConnectionIcon = ({ size, color }: DrawingProps) => {
  const { colors } = useTheme();
  // The colour is settled here and not left to LineDrawing, because the dot at the bottom is
  // filled and must match the strokes.
  const stroke = color ?? colors.textMuted;
  // The two outer arcs are split into parts, leaving a gap where the diagonal crosses them.
  return (
    <LineDrawing size={size} color={stroke} strokeWidth={1.75}>
      <Path d="M3.5 3.5l17 17" />
      <Path d="M8.7 15.9A4.8 4.8 0 0 1 11.8 14.6" />
      <Path d="M5.3 12.5A9.6 9.6 0 0 1 7.9 10.7M12.7 9.8A9.6 9.6 0 0 1 18.7 12.5" />
      <Path d="M2 9A14.4 14.4 0 0 1 4.3 7.2M8.3 5.5A14.4 14.4 0 0 1 22 9" />
      <Circle cx={12} cy={19.4} r={0.5} fill={stroke} />
    </LineDrawing>
  );
};

/** A stack of cards with a person on the first. */
export const StarterPackIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={1.6}>
    <Path d="M8 2.5h8" />
    <Path d="M5.75 5.75h12.5" />
    <Rect x={3.5} y={9} width={17} height={12.5} rx={2.75} />
    <Circle cx={12} cy={13.4} r={1.7} />
    <Path d="M8.6 18.6a3.5 3.5 0 0 1 6.8 0" />
  </LineDrawing>
);
