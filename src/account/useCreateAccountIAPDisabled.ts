/*
 * Picks one purchase flag from the client configuration of the running platform.
 */
import { Platform } from 'react-native';
import { useClientConfig } from '@/api/app/clientConfig';

/** Suspends until the client configuration has loaded. */
export const useCreateAccountIAPDisabled = () => {
  const config = useClientConfig().data.result;
  const platformConfig = Platform.select({ ios: config?.ios, android: config?.android });
  // A missing result, platform entry or flag means not disabled.
  return { disabled: platformConfig?.disableCreateAccountIAP ?? false };
};
