import { Platform } from 'react-native';
import { webOrigin } from '@/settings';

/** The recovery phrase is kept in a passkey's large blob, which only iOS 17 and later have. */
export const arePasskeysSupported = () =>
  Platform.OS === 'ios' && Number.parseInt(String(Platform.Version), 10) > 16;

/** The relying party that the app's passkeys belong to. */
export const getPasskeyDomain = () => new URL(webOrigin).hostname;
