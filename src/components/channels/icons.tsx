/*
 * Draws the icons that the channel screens need as SVG paths. Solid shapes go through
 * `SolidDrawing`, which fills a path, and line icons go through `LineDrawing` with a stroke width
 * of their own. The three user icons share `Person` and add a mark beside it.
 */
import { Circle, Path } from 'react-native-svg';
import { type GlyphProps, Ionicons } from '@/components/glyphs/glyphSets';
import { type DrawingProps, LineDrawing } from '@/components/glyphs/LineDrawing';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A solid shape whose inner subpaths are cut out. */
const SolidDrawing = ({ size, color, d }: DrawingProps & { d: string }) => {
  // The stroke is set to 0 so that only the fill shows, and the fill takes the theme's text color
  // if no color is given.
  const { colors } = useTheme();
  return (
    <LineDrawing size={size} strokeWidth={0}>
      <Path d={d} fill={color ?? colors.textDefault} fillRule="evenodd" />
    </LineDrawing>
  );
};

/**
 * Ends with a closed path, so another subpath that starts with an absolute "M" can be appended.
 * The star below is added this way and becomes a hole under the even-odd rule.
 */
const shield = 'M12 1.5 3 4.8V11c0 5.4 3.6 9.4 9 11.5 5.4-2.1 9-6.1 9-11.5V4.8z';

export const ShieldStarFillIcon = (props: DrawingProps) => (
  <SolidDrawing
    {...props}
    d={`${shield}M12 6.3l1.6 3.3 3.6.5-2.6 2.6.6 3.6-3.2-1.7-3.2 1.7.6-3.6-2.6-2.6 3.6-.5z`}
  />
);

export const BellCheckFillIcon = (props: DrawingProps) => (
  <SolidDrawing
    {...props}
    d="M12 1a7.5 7.5 0 0 0-7.5 7.5v4.7L2.2 17a1.3 1.3 0 0 0 1.1 2h17.4a1.3 1.3 0 0 0 1.1-2l-2.3-3.8V8.5A7.5 7.5 0 0 0 12 1zM9 20.5a3 3 0 0 0 6 0zM7.6 10.9 9 9.5l2 2 4-4.2 1.5 1.4-5.5 5.7z"
  />
);

/**
 * Reaches no further right than x = 16, apart from the stroke's width, which leaves the space
 * beyond it for the mark.
 */
const Person = () => (
  <>
    <Circle cx={9} cy={7.5} r={4} />
    <Path d="M2 20.5a7 7 0 0 1 14 0" />
  </>
);

export const CheckUserIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={2}>
    <Person />
    <Path d="m16 11 2.2 2.2 4.3-4.5" />
  </LineDrawing>
);

/**
 * The cross goes from (17, 8.5) to (22, 13.5), moves up to (22, 8.5) and ends at (17, 13.5).
 */
export const PersonXIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={1.8}>
    <Person />
    <Path d="m17 8.5 5 5m0-5-5 5" />
  </LineDrawing>
);

export const PersonMinusIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={1.8}>
    <Person />
    <Path d="M16.5 11h6" />
  </LineDrawing>
);

export const MegaphoneIcon = (props: GlyphProps) => <Ionicons name="megaphone" {...props} />;

/** Four arrows that point out to the corners. */
export const ExpandFrameIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={1.5}>
    <Path d="M4 9V4h5M4 4l5.5 5.5M15 4h5v5m0-5-5.5 5.5M20 15v5h-5m5 0-5.5-5.5M9 20H4v-5m0 5 5.5-5.5" />
  </LineDrawing>
);
