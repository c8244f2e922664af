/*
 * Puts off importing the vendor's service until the loader is called, and has no loader at all
 * unless both settings are filled in.
 */
import { privyAppId, privyClientId } from '@/settings';
import type { MountServiceHost, WalletService } from './service';

const keys = privyAppId && privyClientId ? { appId: privyAppId, clientId: privyClientId } : undefined;

/** Undefined in a build without the service's keys. */
export const loadVendorService: ((mount: MountServiceHost) => Promise<WalletService>) | undefined =
  keys && (async mount => (await import('./vendorService')).startVendorService(keys, mount));
