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

/** Every font has either loaded or failed. */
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
    // Preload the common icon fonts too, so that icons don't pop in and shift the layout.
    reportFailure(loadAsync({ ...Octicons.font, ...Ionicons.font })),
  ]);
  isSettled = true;
};

let loading: Promise<void> | undefined;

/** Concurrent callers share one load. */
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

// Each font file has one weight. Setting a weight as well would make the system synthesize a bolder face.
const faces = StyleSheet.create<Record<Family, TextStyle>>({
  'Inter-Light': { fontFamily: 'Inter-Light', fontWeight: 'normal' },
  'Inter-Regular': { fontFamily: 'Inter-Regular', fontWeight: 'normal' },
  'Inter-Medium': { fontFamily: 'Inter-Medium', fontWeight: 'normal' },
  'Inter-SemiBold': { fontFamily: 'Inter-SemiBold', fontWeight: 'normal' },
  'Inter-Bold': { fontFamily: 'Inter-Bold', fontWeight: 'normal' },
});

/** The font for a weight, or undefined if it isn't loaded and the system font is used. */
const fontOfWeight = (weight: TextStyle['fontWeight']) => {
  const family = familyOfWeight(weight);
  return loaded.has(family) ? faces[family] : undefined;
};

/** The font for a style's weight, unless the style sets its own family. */
export const fontFor = (style: StyleProp<TextStyle>) => {
  const { fontFamily, fontWeight } = StyleSheet.flatten(style) ?? {};
  return fontFamily ? undefined : fontOfWeight(fontWeight);
};
