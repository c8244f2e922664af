import MaterialCommunityIconsSet from '@expo/vector-icons/MaterialCommunityIcons';
import { glyphsOf } from './glyphSets';

// Kept separate from the other sets because its map of 7,000 names would slow down startup.
export const MaterialCommunityIcons = glyphsOf(MaterialCommunityIconsSet);
