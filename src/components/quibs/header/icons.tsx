/*
 * Draws small SVG icons from a size and a colour given by the caller. The size sets both width and
 * height while each viewBox stays fixed, so the shapes scale with it. The two-person outline is
 * stroked with the colour and the others are filled. Each Svg is aria-hidden, so a control showing
 * one needs its accessible name from elsewhere.
 */
import type { ColorValue, StyleProp, ViewStyle } from 'react-native';
import { View } from 'react-native';
import { Circle, Path, Svg } from '@/platform/svg';

export type IconProps = { size: number; color: ColorValue };

/** The outline of two people. */
export const TwoPeopleIcon = ({ size, color }: IconProps) => (
  <Svg
    width={size}
    height={size}
    viewBox="0 0 11 11"
    fill="none"
    stroke={color}
    strokeWidth={1}
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden
  >
    <Circle cx={4} cy={3.3} r={1.8} />
    <Path d="M0.8 9.5a3.2 3.2 0 0 1 6.4 0" />
    <Path d="M7.1 1.7a1.8 1.8 0 0 1 0 3.2" />
    <Path d="M8.3 6.8a3.2 3.2 0 0 1 1.9 2.7" />
  </Svg>
);

/** Three dots in a row. */
export const KebabIcon = ({ size, color }: IconProps) => (
  <Svg width={size} height={size} viewBox="0 0 16 16" fill={color} aria-hidden>
    <Path
      d={[1.667, 6.667, 11.667]
        .map(left => `M${left} 8a1.333 1.333 0 1 0 2.667 0a1.333 1.333 0 1 0-2.667 0Z`)
        .join('')}
    />
  </Svg>
);

/** A filled speech bubble with its tail at the lower left. */
export const CommentFillIcon = ({ size, color, style }: IconProps & { style?: StyleProp<ViewStyle> }) => (
  <View style={style}>
    <Svg width={size} height={size} viewBox="0 0 12 12" fill={color} aria-hidden>
      <Path d="M2.5 1h7A1.5 1.5 0 0 1 11 2.5v5A1.5 1.5 0 0 1 9.5 9H5.8l-2.5 2.2c-.3.3-.8.1-.8-.4V9A1.5 1.5 0 0 1 1 7.5v-5A1.5 1.5 0 0 1 2.5 1Z" />
    </Svg>
  </View>
);

/**
 * The style goes to the wrapping View, not to the Svg. The path's second part runs the opposite
 * way round from the first, so the nonzero fill leaves it as a hole.
 */
export const XTopHatIcon = ({ size, color, style }: IconProps & { style?: StyleProp<ViewStyle> }) => (
  <View style={style}>
    <Svg width={size} height={size} viewBox="0 0 12 12" fill={color} aria-hidden>
      <Path d="M9.27 1.1h1.69L7.28 5.31 11.61 11H8.22L5.57 7.55 2.54 11H.85l3.94-4.5L.64 1.1h3.48l2.4 3.16ZM8.68 10h.93L3.6 2.06h-1Z" />
    </Svg>
  </View>
);
