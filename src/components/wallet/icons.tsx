/*
 * Provides the wallet screens' line icons, drawn on a 24 by 24 grid. Icons made of a single path
 * go through one light component that strokes it with round ends. Those that combine several
 * shapes use LineDrawing with elements from react-native-svg instead.
 */
import { Circle, Path, Rect } from 'react-native-svg';
import { type DrawingProps, LineDrawing } from '@/components/glyphs/LineDrawing';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Path as PlainPath, Svg } from '@/platform/svg';

/** Cheap enough for the rows of a long list. */
export const LineIcon = ({
  path,
  size = 24,
  color,
  strokeWidth = 2,
}: DrawingProps & { path: string; strokeWidth?: number }) => {
  // The theme's text colour is only the fallback for color. The drawing is hidden from screen
  // readers, so the control around it has to carry the label.
  const { colors } = useTheme();
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" fill="none" aria-hidden>
      <PlainPath
        d={path}
        stroke={color ?? colors.textDefault}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
};

/**
 * Exported so that the same outlines can be drawn outside these icons, for example at another
 * stroke width.
 */
export const linePaths = {
  check: 'M4.5 12.5l5 5 10-11',
  cross: 'M6 6l12 12M18 6L6 18',
  paperPlane: 'M21 3l-6.5 18-4-7.5L3 9.5zM21 3L10.5 13.5',
};

/**
 * The second part of the path is a line only 0.1 long. Its round ends and the stroke of 3 turn it
 * into the dot of the exclamation mark. Width and path come after the spread, so props can't
 * replace them.
 */
export const AlertIcon = (props: DrawingProps) => (
  <LineIcon {...props} path="M12 4.5v9.5M12 19.4v.1" strokeWidth={3} />
);
export const CheckIcon = (props: DrawingProps) => (
  <LineIcon {...props} path={linePaths.check} strokeWidth={2.5} />
);
export const CrossIcon = (props: DrawingProps) => (
  <LineIcon {...props} path={linePaths.cross} strokeWidth={2.5} />
);
export const RepeatIcon = (props: DrawingProps) => (
  <LineIcon {...props} path="M17 3l4 4-4 4M3 12v-1a4 4 0 0 1 4-4h14M7 21l-4-4 4-4M21 12v1a4 4 0 0 1-4 4H3" />
);
export const PaperPlaneIcon = (props: DrawingProps) => <LineIcon {...props} path={linePaths.paperPlane} />;
export const BackspaceIcon = (props: DrawingProps) => (
  <LineIcon {...props} path="M9 5h11a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H9l-7-7zM12 9.5l5 5M17 9.5l-5 5" />
);

/**
 * The rear coin is an open arc that leaves out the part behind the front coin, because outlines
 * alone would cross there.
 */
export const CoinsIcon = ({ strokeWidth = 2, ...props }: DrawingProps & { strokeWidth?: number }) => (
  <LineDrawing {...props} strokeWidth={strokeWidth}>
    <Circle cx={9} cy={9} r={6.5} />
    <Path d="M18.5 9.5a6.5 6.5 0 1 1-9 9M8 7h1.2v4.2" />
  </LineDrawing>
);

/**
 * The globe's outline is left open at the lower right and the equator stops at 11, which makes
 * room for the padlock drawn from x = 14.
 */
export const EarthLockIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={1.8}>
    <Path d="M11 21a9 9 0 1 1 9.7-11.5M3 12h8M12 3c-4 5-4 13-1 18M12 3a15 15 0 0 1 3 6.5" />
    <Rect x={14} y={16} width={8} height={6} rx={1.2} />
    <Path d="M16 16v-1.5a2 2 0 0 1 4 0V16" />
  </LineDrawing>
);
