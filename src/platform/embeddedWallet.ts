import { Platform } from 'react-native';
import { isLocalBuild, privyAppId, privyClientId } from '@/settings';

/** False in a release that can't run the vendor's kit: real money must never end up behind the stand-in. */
export const isEmbeddedWalletAvailable =
  isLocalBuild || (Platform.OS !== 'web' && !!privyAppId && !!privyClientId);
