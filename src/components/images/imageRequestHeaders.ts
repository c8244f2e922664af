import { Platform } from 'react-native';
import { webHost } from '@/settings';

/** Sent with every image request, except in browsers, where custom headers would need CORS. */
export const imageRequestHeaders: Record<string, string> | undefined =
  Platform.OS === 'web'
    ? undefined
    : {
        Referer: `${Platform.OS}.${webHost}`,
        Accept: 'image/avif,image/webp,image/apng,*/*;q=0.8',
        CacheControl: 'public, max-age=604800, immutable',
      };
