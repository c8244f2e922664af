/*
 * Wraps an icon's shapes in an Svg that sets stroke, caps and fill once for the shapes to inherit.
 * The view box is fixed, so strokes scale with the size: a width of 2 at size 16 is drawn about
 * 1.33 wide.
 */
import type { ReactNode } from 'react';
import type { ColorValue } from 'react-native';
import Svg from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

export type DrawingProps = { size?: number; color?: ColorValue };

/** A stroked icon with round caps in a 24×24 view box. */
export const LineDrawing = ({
  size = 24,
  color,
  strokeWidth,
  children,
}: DrawingProps & { strokeWidth: number; children: ReactNode }) => {
  const { colors } = useTheme();
  // Hidden from screen readers, so a button that holds only an icon needs a label of its own.
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color ?? colors.textDefault}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden
    >
      {children}
    </Svg>
  );
};
