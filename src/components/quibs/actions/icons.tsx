/*
 * Draws stroke icons as SVG paths on a 16 by 16 grid. The components share one set of stroke
 * settings, spread first, so a prop written after the spread replaces the shared value. Most take
 * their colour from the caller; the four-squares icon falls back to the theme's faint text colour.
 */
import type { ColorValue } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Path, Svg } from '@/platform/svg';

type ActionIconProps = { color: ColorValue };

const line = {
  width: 16,
  height: 16,
  viewBox: '0 0 16 16',
  fill: 'none',
  strokeWidth: 1.5,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
  'aria-hidden': true,
} as const;

export const ReplyIcon = ({ color }: ActionIconProps) => (
  <Svg {...line} stroke={color}>
    <Path d="M8 1.75a6.25 6.25 0 1 1-2.9 11.79l-3.2.77.85-3.06A6.25 6.25 0 0 1 8 1.75Z" />
  </Svg>
);

export const RequibIcon = ({ color }: ActionIconProps) => (
  <Svg {...line} stroke={color}>
    <Path d="M2 7.4a6 6 0 0 1 10.2-3.6L13.7 5.3M13.9 2v3.3h-3.3M14 8.6a6 6 0 0 1-10.2 3.6L2.3 10.7M2.1 14v-3.3h3.3" />
  </Svg>
);

/**
 * `fill` has to follow the spread, or the shared 'none' would win and a filled heart would stay
 * hollow.
 */
export const HeartIcon = ({ color, isFilled }: ActionIconProps & { isFilled: boolean }) => (
  <Svg {...line} stroke={color} fill={isFilled ? color : 'none'}>
    <Path d="M8 14 2.35 8.45a3.72 3.72 0 0 1 5.26-5.26L8 3.58l.39-.39a3.72 3.72 0 0 1 5.26 5.26Z" />
  </Svg>
);

export const ShareQuibIcon = ({ color }: ActionIconProps) => (
  <Svg {...line} stroke={color}>
    <Path d="M5 6.5H3.75a1 1 0 0 0-1 1v5.75a1 1 0 0 0 1 1h8.5a1 1 0 0 0 1-1V7.5a1 1 0 0 0-1-1H11M8 10V1.75M5.25 4.25 8 1.5l2.75 2.75" />
  </Svg>
);

/**
 * Starts one corner radius right of `x` and runs clockwise. A side is 0.667 + 3.333 + 0.667 =
 * 4.667 long, so `square(2, 2)` spans 2 to 6.667 both ways.
 */
const square = (x: number, y: number) =>
  `M${x + 0.667} ${y}h3.333a.667.667 0 0 1 .667.667v3.333a.667.667 0 0 1-.667.667h-3.333a.667.667 0 0 1-.667-.667v-3.333a.667.667 0 0 1 .667-.667Z`;
/**
 * The far squares end at 9.333 + 4.667 = 14, which leaves the same margin of 2 on both sides.
 */
const squares = [2, 9.333].flatMap(x => [2, 9.333].map(y => square(x, y))).join('');

/** Four squares: the icon for installed quib actions. */
export const ExternalQuibActionIcon = ({ color }: { color?: ColorValue }) => {
  const { colors } = useTheme();
  return (
    <Svg {...line} strokeWidth={1.333} stroke={color ?? colors.textFaint}>
      <Path d={squares} />
    </Svg>
  );
};
