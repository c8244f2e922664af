/*
 * Loads the large icon set through a deferred module and shows an empty box until it is there.
 */
import { View } from 'react-native';
import { deferModule, useDeferredModule } from '@/utilities/deferModule';
import { type GlyphProps, glyphsOf } from './glyphSets';

// The map of 7,000 names is too large for the start-up scripts.
const deferredSet = deferModule(async () => ({
  Glyph: glyphsOf((await import('@expo/vector-icons/MaterialCommunityIcons')).default),
}));

export const MaterialCommunityIcons = (props: GlyphProps & { name: string }) => {
  const { module } = useDeferredModule(deferredSet);
  // The box takes the icon's size, so the layout doesn't jump when the glyph replaces it. The
  // default of 16 applies to the box alone; Glyph gets the props unchanged.
  const { size = 16 } = props;
  return module ? <module.Glyph {...props} /> : <View style={{ width: size, height: size }} />;
};
