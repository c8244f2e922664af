/*
 * Encodes a string as a QR code and draws it as a single SVG path.
 */
import Svg, { Path, Rect } from 'react-native-svg';
import { encode } from 'uqr';

/** Black on white in both themes, since many scanners can't read an inverted code. */
export const QrCode = ({
  value,
  size,
  accessibilityLabel = 'QR code',
}: {
  value: string;
  size: number;
  accessibilityLabel?: string;
}) => {
  // Level H is the strongest error correction, at the price of a denser code for the same text.
  const { data, size: modules } = encode(value, { ecc: 'H', border: 2 });
  // Each dark module adds a unit square: column 3 in row 2 gives "M3 2h1v1h-1z".
  const path = data
    .flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')))
    .join('');
  return (
    <Svg
      role="img"
      aria-label={accessibilityLabel}
      width={size}
      height={size}
      viewBox={`0 0 ${modules} ${modules}`}
    >
      <Rect width={modules} height={modules} fill="#FFFFFF" />
      <Path d={path} fill="#000000" />
    </Svg>
  );
};
