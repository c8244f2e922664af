/*
 * Draws progress as an arc over a full ring in a second color. The arc is a circle with a single
 * dash as long as its circumference, offset by the share still to do.
 */
import Svg, { Circle, Rect } from 'react-native-svg';

export const CircleProgressIndicator = ({
  progress,
  stroke,
  strokeAlternate,
  backgroundColor,
  outerRadius = 9.5,
  strokeWidth = 2,
  startSide = 'right',
}: {
  /** From 0 to 1. */
  progress: number;
  stroke: string;
  strokeAlternate: string;
  backgroundColor?: string;
  outerRadius?: number;
  strokeWidth?: number;
  /**
   * A circle's outline starts at the right; "top" turns it a quarter counterclockwise about the
   * center.
   */
  startSide?: 'right' | 'top';
}) => {
  // A stroke lies half on each side of its path, so half its width is taken off to stay in the
  // box: 9.5 - 2 / 2 = 8.5.
  const radius = outerRadius - strokeWidth / 2;
  // About 53.4 with the defaults. A progress of 0.25 then offsets the dash by 40.1 and leaves
  // 13.4, a quarter of the ring, visible.
  const length = 2 * Math.PI * radius;
  const ring = { cx: outerRadius, cy: outerRadius, r: radius, strokeWidth, fill: 'none' };
  return (
    <Svg width={2 * outerRadius} height={2 * outerRadius} aria-hidden>
      {backgroundColor && <Rect width="100%" height="100%" fill={backgroundColor} />}
      <Circle {...ring} stroke={strokeAlternate} />
      <Circle
        {...ring}
        stroke={stroke}
        strokeDasharray={[length]}
        strokeDashoffset={(1 - progress) * length}
        transform={startSide === 'top' ? `rotate(-90 ${outerRadius} ${outerRadius})` : undefined}
      />
    </Svg>
  );
};
