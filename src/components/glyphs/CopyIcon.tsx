/*
 * Draws two overlapping sheets, the rear one as an open path that stops short of the front one.
 * The default size is 16, not LineDrawing's 24.
 */
import { Path, Rect } from 'react-native-svg';
import { type DrawingProps, LineDrawing } from './LineDrawing';

export const CopyIcon = ({ size = 16, color }: DrawingProps) => (
  <LineDrawing size={size} color={color} strokeWidth={2}>
    <Rect x={8} y={8} width={14} height={14} rx={2.5} />
    <Path d="M4 16a2 2 0 0 1-2-2V4.5A2.5 2.5 0 0 1 4.5 2H14a2 2 0 0 1 2 2" />
  </LineDrawing>
);
