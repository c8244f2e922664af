import type { MountServiceHost, WalletService } from './service';

/** The vendor's kit doesn't run in browsers. */
export const loadVendorService = undefined as
  | ((mount: MountServiceHost) => Promise<WalletService>)
  | undefined;
