/*
 * Draws a dollar sign in a circle, at a fixed stroke width. One path holds the S and the short
 * bars above and below it.
 */
import { Circle, Path } from 'react-native-svg';
import { type DrawingProps, LineDrawing } from './LineDrawing';

export const DollarCircleIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={1.8}>
    <Circle cx={12} cy={12} r={10} />
    <Path d="M15 8.5h-4.25a1.75 1.75 0 0 0 0 3.5h2.5a1.75 1.75 0 0 1 0 3.5H9M12 6.5v2M12 15.5v2" />
  </LineDrawing>
);
