import type { ReactNode } from 'react';
import type { ColorValue } from 'react-native';
import Svg from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

export type DrawingProps = { size?: number; color?: ColorValue };

/** A pictogram of lines with round ends, on a square of 24 by 24. */
export const LineDrawing = ({
  size = 24,
  color,
  strokeWidth,
  children,
}: DrawingProps & { strokeWidth: number; children: ReactNode }) => {
  const { colors } = useTheme();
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
