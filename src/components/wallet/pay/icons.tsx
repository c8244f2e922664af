import Svg, { Circle, Path } from 'react-native-svg';
import { type DrawingProps, LineDrawing } from '@/components/glyphs/LineDrawing';

/** SVG has no sweep gradient. At the badge's size, more wedges than these look no smoother. */
const wedgeCount = 32;

const pointAt = (wedge: number) => {
  const angle = (2 * Math.PI * wedge) / wedgeCount;
  return `${6 + 5.5 * Math.sin(angle)} ${6 - 5.5 * Math.cos(angle)}`;
};

const wedges = Array.from({ length: wedgeCount }, (_, index) => ({
  // Each reaches under the next, so that no seam shows.
  path: `M6 6L${pointAt(index)}A5.5 5.5 0 0 1 ${pointAt(Math.min(index + 2, wedgeCount))}z`,
  color: `hsl(221, 100%, ${Math.round(96 - (46 * index) / wedgeCount)}%)`,
}));

export const BaseLogoIcon = ({ size = 24 }: { size?: number }) => (
  <Svg width={size} height={size} viewBox="0 0 12 12" aria-hidden>
    {wedges.map(({ path, color }) => (
      <Path key={path} d={path} fill={color} />
    ))}
    <Circle cx={6} cy={6} r={5.7} fill="none" stroke="#FFFFFF" strokeWidth={0.6} />
  </Svg>
);

export const ArrowRightIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={1.5}>
    <Path d="M5 12h14M13 6l6 6-6 6" />
  </LineDrawing>
);
