/*
 * Draws a map pin with a small ring at 12, 9, the center of the arc that forms its head.
 */
import { Circle, Path } from 'react-native-svg';
import { type DrawingProps, LineDrawing } from './LineDrawing';

export const MapMarkerIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={2}>
    <Path d="M12 20.4C9 16.8 6 12.6 6 9a6 6 0 0 1 12 0c0 3.6-3 7.8-6 11.4z" />
    <Circle cx={12} cy={9} r={1.2} />
  </LineDrawing>
);
