/*
 * Draws each icon as one SVG path inside a shared LineDrawing wrapper, with variants made by
 * joining path strings.
 */
import { Path } from 'react-native-svg';
import { type DrawingProps, LineDrawing } from '@/components/glyphs/LineDrawing';

const Outline = ({
  path,
  strokeWidth = 1.5,
  ...props
}: DrawingProps & { path: string; strokeWidth?: number }) => (
  <LineDrawing {...props} strokeWidth={strokeWidth}>
    <Path d={path} />
  </LineDrawing>
);

/**
 * These strings each begin with an absolute M, so joining two of them lifts the pen and starts a
 * separate stroke. phone + slash draws the phone, then a diagonal from 3,3 to 21,21.
 */
const phone = 'M8 2h8a2 2 0 0 1 2 2v16a2 2 0 0 1-2 2H8a2 2 0 0 1-2-2V4a2 2 0 0 1 2-2zM10.5 18.5h3';
const bell = 'M6 9a6 6 0 0 1 12 0v4l2 4H4l2-4zM10 21h4';
const ringing = 'M2.5 8a9 9 0 0 1 2.5-5M21.5 8a9 9 0 0 0-2.5-5';
const slash = 'M3 3l18 18';
const square = 'M6 3h12a3 3 0 0 1 3 3v12a3 3 0 0 1-3 3H6a3 3 0 0 1-3-3V6a3 3 0 0 1 3-3z';
const wallet =
  'M19 8V5a1 1 0 0 0-1-1H5a2 2 0 0 0 0 4h15a1 1 0 0 1 1 1v10a1 1 0 0 1-1 1H5a2 2 0 0 1-2-2V6M16.5 14h.5';
/**
 * The circle and the narrower ellipse both end where they began, at 12,2, so v20 can draw the
 * middle line straight down from there.
 */
const globe =
  'M12 2a10 10 0 1 0 0 20a10 10 0 1 0 0-20a5 10 0 1 0 0 20a5 10 0 1 0 0-20v20M2 12h20M5 5q7 4.5 14 0M5 19q7-4.5 14 0';

export const PhoneIcon = (props: DrawingProps) => <Outline {...props} path={phone} />;
export const PhoneSlashIcon = (props: DrawingProps) => <Outline {...props} path={phone + slash} />;
export const RingingBellIcon = (props: DrawingProps) => <Outline {...props} path={bell + ringing} />;
export const BellSlashIcon = (props: DrawingProps) => <Outline {...props} path={bell + slash} />;
export const WalletIcon = (props: DrawingProps) => <Outline {...props} path={wallet} />;
export const GlobeIcon = (props: DrawingProps) => <Outline {...props} path={globe} />;

/**
 * strokeWidth stands after the spread, so 2 wins over a width passed in props.
 */
export const SquareAddIcon = (props: DrawingProps) => (
  <Outline {...props} path={`${square}M12 8v8M8 12h8`} strokeWidth={2} />
);
