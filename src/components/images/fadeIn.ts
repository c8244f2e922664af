import type { ImageProps } from 'expo-image';
import { Platform } from 'react-native';

/**
 * The transition for uncached images. Off in browsers, where the library also fades cached images and leaves
 * an image invisible if a fallback covered it while loading.
 */
export const fadeIn: ImageProps['transition'] =
  Platform.OS === 'web' ? null : { duration: 150, skipOnCacheHit: 'memory' };
