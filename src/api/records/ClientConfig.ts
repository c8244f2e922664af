/**
 * Describes the configuration sent by the backend, with separate version limits and purchase
 * switches for iOS and Android, and the entries of a product catalog.
 */
export type PlatformClientConfig = {
  minNativeAppVersion?: string;
  minNativeBuildVersion?: string;
  minNativeAppVersionForPrompt?: string;
  minNativeBuildVersionForPrompt?: string;
  minNativeAppVersionForDirectQuibs?: string;
  minNativeBuildVersionForDirectQuibs?: string;
  disableIAP?: boolean;
  disableCreateAccountIAP?: boolean;
};

/** Backend configuration needed before sign-in. */
export type ClientConfig = {
  /**
   * Each section is optional, so readers must cope with its absence.
   */
  server?: { maintenance?: boolean };
  ios?: PlatformClientConfig;
  android?: PlatformClientConfig;
};

export type CatalogProduct = {
  productId: string;
  name?: string;
  description?: string;
  type?: string;
  /** In whole cents. */
  price?: number;
};
