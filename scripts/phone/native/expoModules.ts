// The modules of Expo's packages.
import { randomFillSync, randomUUID } from 'node:crypto';
import { nothing } from './module';
import { ExpoFetchModule } from './network';
import { leftLink, type Platform } from './reactNative';
import { secureStore } from './storage';

/**
 * The user has not been asked yet: nothing is granted, but asking is still possible. Contacts and
 * notifications share this answer, and each call builds a new object, so a caller that changes its
 * copy doesn't affect the next.
 */
const undetermined = async () => ({
  status: 'undetermined',
  granted: false,
  canAskAgain: true,
  expires: 'never',
});
/**
 * The separators must fit the language tag: in this locale a number reads `1,234.5`.
 */
const english = {
  languageTag: 'en-US',
  languageCode: 'en',
  regionCode: 'US',
  textDirection: 'ltr',
  decimalSeparator: '.',
  digitGroupingSeparator: ',',
};

/**
 * Only `osName` depends on the platform; the other answers are the same on both. Members are
 * listed even where they do nothing, because `nativeModule` makes the use of an unlisted one fail
 * by name.
 */
export const expoModules = (platform: Platform) => ({
  ExpoFetchModule,
  ExpoSecureStore: secureStore,
  ExpoCrypto: {
    // Fills the caller's own array in place, so the caller reads the result there; `void` drops
    // the array that `randomFillSync` returns.
    getRandomValues: (bytes: Uint8Array) => void randomFillSync(bytes),
    // The arrow keeps arguments from reaching Node's function as options. It also has no
    // `prototype`, by which `nativeModule` tells functions to wrap from classes to pass on as they
    // are.
    randomUUID: () => randomUUID(),
  },
  ExpoApplication: {
    applicationId: 'com.vellomire.brimlark',
    nativeApplicationVersion: '1.0.0',
    nativeBuildVersion: '1',
  },
  ExpoDevice: {
    isDevice: true,
    brand: 'Maker',
    modelName: 'Phone',
    deviceName: 'Phone',
    osName: platform,
    osVersion: '15',
    deviceType: 1,
  },
  ExponentConstants: { executionEnvironment: 'standalone', manifest: JSON.stringify({ slug: 'brimlark' }) },
  ExpoLocalization: { getLocales: () => [english], getCalendars: () => [{ timeZone: 'America/New_York' }] },
  ExpoUpdates: {
    isEnabled: false,
    isEmergencyLaunch: false,
    isEmbeddedLaunch: true,
    emergencyLaunchReason: null,
    launchDuration: null,
    channel: '',
    runtimeVersion: '1.0.0',
    checkAutomatically: 'NEVER',
    updateId: null,
    commitTime: null,
    manifest: {},
    manifestString: '{}',
    localAssets: {},
    isUsingEmbeddedAssets: true,
    shouldDeferToNativeForAPIMethodAvailabilityInDevelopment: false,
    initialContext: {
      isStartupProcedureRunning: false,
      isUpdateAvailable: false,
      isUpdatePending: false,
      isChecking: false,
      isDownloading: false,
      isRestarting: false,
      restartCount: 0,
      sequenceNumber: 0,
    },
  },
  ExpoSplashScreen: { preventAutoHideAsync: async () => true, hide: nothing, hideAsync: async () => {} },
  ExpoNavigationBar: { setStyle: async () => {}, setHidden: async () => {} },
  ExpoSystemUI: { setBackgroundColorAsync: async () => {} },
  ExpoNetwork: { getNetworkStateAsync: async () => ({ isConnected: true, isInternetReachable: true }) },
  ExpoFontLoader: { getLoadedFonts: () => [], loadAsync: async () => {} },
  ExpoAsset: { downloadAsync: async (url: string) => url },
  ExpoIap: {
    // There is no store to connect to: the connection is refused, and products and earlier
    // purchases come back as empty lists, not as errors.
    initConnection: async () => false,
    endConnection: async () => true,
    fetchProducts: async () => [],
    getAvailableItems: async () => [],
  },
  ExpoNotificationsEmitter: { getLastNotificationResponse: () => null },
  ExpoHaptics: { impactAsync: async () => {} },
  ExpoBadgeModule: { setBadgeCountAsync: async () => true },
  ExpoNotificationChannelManager: { setNotificationChannelAsync: async () => null },
  ExpoContacts: { getPermissionsAsync: undetermined },
  ExpoNotificationPermissionsModule: { getPermissionsAsync: undetermined },
  ExpoPushTokenManager: { getDevicePushTokenAsync: async () => 'token' },
  ExpoObserve: null,
  ExpoImage: { Image: class {}, prefetch: async () => true },
  ExpoLinking: leftLink,
});
