/*
 * Turns three vector icon fonts into components that share one set of defaults: size 16, the
 * theme's text colour and no presence for screen readers. Whatever holds such an icon must
 * therefore carry the label itself. The named icons at the end are shortcuts with a preset glyph.
 */
import type { Icon } from '@expo/vector-icons/build/createIconSet';
import IoniconsSet from '@expo/vector-icons/Ionicons';
import OcticonsSet from '@expo/vector-icons/Octicons';
import SimpleLineIconsSet from '@expo/vector-icons/SimpleLineIcons';
import type { OpaqueColorValue, StyleProp, TextStyle } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';

export type GlyphProps = { size?: number; color?: string | OpaqueColorValue; style?: StyleProp<TextStyle> };

/** Wraps an icon set whose names may come from the backend: an unknown name renders nothing. */
const glyphsOf = <Name extends string, Font extends string>(GlyphSet: Icon<Name, Font>) => {
  // An own-property check, since a name such as "constructor" would otherwise be found on the
  // prototype and pass as a glyph.
  const isKnown = (name: string): name is Name => Object.hasOwn(GlyphSet.glyphMap, name);
  // The string & {} part accepts any string while editors still suggest the known names.
  return function Glyph({ name, size = 16, color, ...props }: GlyphProps & { name: Name | (string & {}) }) {
    const { colors } = useTheme();
    if (!isKnown(name)) return null;
    return (
      <GlyphSet
        {...props}
        name={name}
        size={size}
        color={color ?? colors.textDefault}
        accessible={false}
        importantForAccessibility="no"
        aria-hidden
      />
    );
  };
};

/**
 * Wrapped once at module level, because a component created during a render would be remounted
 * each time.
 */
export const Octicons = glyphsOf(OcticonsSet);
export const Ionicons = glyphsOf(IoniconsSet);
export const SimpleLineIcons = glyphsOf(SimpleLineIconsSet);

export type OcticonName = keyof typeof OcticonsSet.glyphMap | (string & {});

export const StarIcon = (props: GlyphProps) => <Octicons name="star-fill" {...props} />;
export const ChevronRightIcon = (props: GlyphProps) => <Octicons name="chevron-right" {...props} />;
export const ShareIcon = (props: GlyphProps) => <Octicons name="share" {...props} />;
