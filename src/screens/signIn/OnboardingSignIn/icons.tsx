/*
 * Supplies icons for the login choices, one drawn here from lines and the other taken from the
 * Octicons set.
 */
import { Circle, Path } from 'react-native-svg';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { type DrawingProps, LineDrawing } from '@/components/glyphs/LineDrawing';

/** A book with a key on its cover. */
export const BookKeyIcon = ({ color, size = 18 }: DrawingProps) => (
  <LineDrawing size={size} color={color} strokeWidth={1.8}>
    <Path d="M4 18.7V5.5A2.5 2.5 0 0 1 6.5 3H19a1 1 0 0 1 1 1v16a1 1 0 0 1-1 1H6.3A2.3 2.3 0 0 1 6.3 16.4H20" />
    <Circle cx={9.4} cy={9.7} r={1.9} />
    <Path d="M11.3 9.7h5v2M14 9.7v1.6" />
  </LineDrawing>
);

/**
 * Props are spread after the name, so the caller's size and colour pass through.
 */
export const MailIcon = (props: GlyphProps) => <Octicons name="mail" {...props} />;
