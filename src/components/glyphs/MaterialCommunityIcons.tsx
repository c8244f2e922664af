import MaterialCommunityIconsSet from '@expo/vector-icons/MaterialCommunityIcons';
import { glyphsOf } from './glyphSets';

// Apart from the other sets, because its table of seven thousand names would hold up every start.
export const MaterialCommunityIcons = glyphsOf(MaterialCommunityIconsSet);

export type MaterialCommunityIconName = keyof typeof MaterialCommunityIconsSet.glyphMap | (string & {});
