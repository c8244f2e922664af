import { LinearGradient } from 'expo-linear-gradient';
import type { ViewProps } from 'react-native';

type GradientProps = Pick<ViewProps, 'style' | 'children'> & {
  colors: readonly [string, string, ...string[]];
};

/** A view filled with a gradient from top to bottom. */
export const Gradient = (props: GradientProps) => <LinearGradient {...props} />;
