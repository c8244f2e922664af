import Svg, { Path } from 'react-native-svg';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import type { NotificationIconVariant, RowIcon } from './row';

const fromSet =
  (GlyphSet: typeof Octicons | typeof Ionicons, defaultSize: number) =>
  (variant: NotificationIconVariant, name: string, size = defaultSize): RowIcon => ({
    variant,
    glyph: color => <GlyphSet name={name} size={size} color={color} />,
  });

export const octicon = fromSet(Octicons, 16);
export const ionicon = fromSet(Ionicons, 18);

type SolidProps = { size: number; color: string };

/** A star with three speed lines. */
export const ChannelStreaksIcon = ({ size, color }: SolidProps) => (
  <Svg width={size} height={size} viewBox="0 0 20 20" aria-hidden>
    <Path
      fill={color}
      d="M13 3.4l2 4.2 4.6.7-3.3 3.2.8 4.6-4.1-2.2-4.1 2.2.8-4.6-3.3-3.2 4.6-.7zM1.2 4.6h6a.8.8 0 0 1 0 1.6h-6a.8.8 0 0 1 0-1.6zM2.7 9.4h2a.8.8 0 0 1 0 1.6h-2a.8.8 0 0 1 0-1.6zM1.7 14h4.5a.8.8 0 0 1 0 1.6H1.7a.8.8 0 0 1 0-1.6z"
    />
  </Svg>
);

export const FlameFillIcon = ({ size, color }: SolidProps) => (
  <Svg width={size} height={size} viewBox="0 0 16 16" aria-hidden>
    <Path
      fill={color}
      fillRule="evenodd"
      d="M8.4.8c.3 2.3 1.4 3.3 2.6 4.5 1.2 1.2 2.3 2.5 2.3 4.6a5.3 5.1 0 0 1-10.6 0c0-1.5.6-2.8 1.6-3.7.2.8.6 1.4 1.2 1.7C5.3 5 6 2.4 8.4.8zM8.1 8.8c-1 .9-1.9 1.7-1.9 2.8a1.8 1.8 0 0 0 3.6 0c0-1.1-1-1.7-1.7-2.8z"
    />
  </Svg>
);

export const GitHubTopHatIcon = ({ size, color }: SolidProps) => (
  <Octicons name="mark-github" size={size} color={color} />
);
