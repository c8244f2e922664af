import Ionicons from '@expo/vector-icons/Ionicons';
import Octicons from '@expo/vector-icons/Octicons';
import { Inter_300Light } from '@expo-google-fonts/inter/300Light';
import { Inter_400Regular } from '@expo-google-fonts/inter/400Regular';
import { Inter_500Medium } from '@expo-google-fonts/inter/500Medium';
import { Inter_600SemiBold } from '@expo-google-fonts/inter/600SemiBold';
import { Inter_700Bold } from '@expo-google-fonts/inter/700Bold';
import { loadAsync } from 'expo-font';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { trackError } from '@/errors/trackError';

const sources = {
  'Inter-Light': Inter_300Light,
  'Inter-Regular': Inter_400Regular,
  'Inter-Medium': Inter_500Medium,
  'Inter-SemiBold': Inter_600SemiBold,
  'Inter-Bold': Inter_700Bold,
};
type Family = keyof typeof sources;
const families = Object.keys(sources) as Family[];

const loaded = new Set<Family>();
let isSettled = false;

/** Every face has loaded or has failed to. */
export const areFontsSettled = () => isSettled;

const reportFailure = async (loading: Promise<void>) => {
  try {
    await loading;
    return true;
  } catch (error) {
    trackError(error);
    return false;
  }
};

const load = async () => {
  await Promise.all([
    ...families.map(async family => {
      if (await reportFailure(loadAsync({ [family]: sources[family] }))) loaded.add(family);
    }),
    // The usual glyphs come along, so that none pops in and moves its neighbours.
    reportFailure(loadAsync({ ...Octicons.font, ...Ionicons.font })),
  ]);
  isSettled = true;
};

let loading: Promise<void> | undefined;

/** Once, however many ask. */
export const loadFonts = () => {
  loading ??= load();
  return loading;
};

const familyOfWeight = (weight: TextStyle['fontWeight']): Family => {
  switch (String(weight)) {
    case '100':
    case '200':
    case '300':
    case 'light':
    case 'thin':
    case 'ultralight':
      return 'Inter-Light';
    case '500':
    case 'medium':
      return 'Inter-Medium';
    case '600':
    case 'semibold':
      return 'Inter-SemiBold';
    case '700':
    case '800':
    case '900':
    case 'bold':
    case 'heavy':
    case 'black':
      return 'Inter-Bold';
    default:
      return 'Inter-Regular';
  }
};

// Each file holds one weight: with a weight beside the family, systems would look for a bolder face of it
// and thicken the letters by themselves.
const faces = StyleSheet.create<Record<Family, TextStyle>>({
  'Inter-Light': { fontFamily: 'Inter-Light', fontWeight: 'normal' },
  'Inter-Regular': { fontFamily: 'Inter-Regular', fontWeight: 'normal' },
  'Inter-Medium': { fontFamily: 'Inter-Medium', fontWeight: 'normal' },
  'Inter-SemiBold': { fontFamily: 'Inter-SemiBold', fontWeight: 'normal' },
  'Inter-Bold': { fontFamily: 'Inter-Bold', fontWeight: 'normal' },
});

/** The face for a weight, or nothing while the platform's own font has to stand in for it. */
const faceOfWeight = (weight: TextStyle['fontWeight']) => {
  const family = familyOfWeight(weight);
  return loaded.has(family) ? faces[family] : undefined;
};

/** The face that a text asks for with its weight, unless it names a family of its own. */
export const faceFor = (style: StyleProp<TextStyle>) => {
  const { fontFamily, fontWeight } = StyleSheet.flatten(style) ?? {};
  return fontFamily ? undefined : faceOfWeight(fontWeight);
};
