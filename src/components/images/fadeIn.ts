import type { ImageProps } from 'expo-image';
import { Platform } from 'react-native';

/**
 * How pictures appear that weren't at hand. Not in browsers: there the picture library fades known pictures, too, and
 * leaves those invisible for good that were covered by a fallback while they loaded.
 */
export const fadeIn: ImageProps['transition'] =
  Platform.OS === 'web' ? null : { duration: 150, skipOnCacheHit: 'memory' };
