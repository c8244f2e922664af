import type { ViewProps, ViewStyle } from 'react-native';
import { Box } from './Box';

type GradientProps = Pick<ViewProps, 'style' | 'children'> & { colors: readonly string[] };

/** The library measures each gradient and renders it again, which one from top to bottom doesn't need. */
export const Gradient = ({ colors, style, children }: GradientProps) => (
  <Box style={[style, { backgroundImage: `linear-gradient(${colors.join()})` } as ViewStyle]}>{children}</Box>
);
