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

/** What the app must know of the backend before anyone is signed in. */
export type ClientConfig = {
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
