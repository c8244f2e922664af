import type { ExpoConfig } from 'expo/config';
import { type ConfigPlugin, withGradleProperties } from 'expo/config-plugins';

const webHost = new URL(process.env.EXPO_PUBLIC_WEB_ORIGIN || 'https://vellomire.com').host;
// Pairing codes are read by the phone's camera as links to the API.
const productionApiUrl = 'https://api.vellomire.com';
const apiHost = new URL(process.env.EXPO_PUBLIC_API_URL || '', productionApiUrl).host;
const updatesUrl = process.env.BRIMLARK_UPDATES_URL;
const images = './src/assets/icon';
const locationPermission = 'Brimlark uses your location to show people near you, if you turn this on.';

/** Android's key-value store holds 6 MB unless told otherwise; the copy of the server data needs more. */
const withRoomForServerData: ConfigPlugin = config =>
  withGradleProperties(config, gradle => {
    gradle.modResults.push({ type: 'property', key: 'AsyncStorage_db_size_in_MB', value: '60' });
    return gradle;
  });

const config: ExpoConfig = {
  name: 'Brimlark',
  slug: 'brimlark',
  version: '1.0.0',
  runtimeVersion: { policy: 'appVersion' },
  scheme: 'vellomire',
  platforms: ['ios', 'android', 'web'],
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  icon: `${images}/icon.png`,
  backgroundColor: '#FFFFFF',
  experiments: {
    reactCompiler: true,
    // By default, code that two lazily loaded chunks share goes into a script that every page load downloads.
    chunking: { mode: 'granular' },
  },
  updates: updatesUrl ? { url: updatesUrl, checkAutomatically: 'NEVER' } : { enabled: false },
  ios: {
    bundleIdentifier: 'com.vellomire.brimlark',
    buildNumber: '1',
    supportsTablet: false,
    associatedDomains: [`applinks:${webHost}`, `applinks:${apiHost}`, `webcredentials:${webHost}`],
    config: { usesNonExemptEncryption: false },
  },
  android: {
    package: 'com.vellomire.brimlark',
    versionCode: 1,
    // A second phone must not take this one for itself, and couldn't read its keys.
    allowBackup: false,
    // Who delivers push notifications there wants to know the app.
    googleServicesFile: process.env.BRIMLARK_GOOGLE_SERVICES_FILE,
    adaptiveIcon: {
      backgroundColor: '#7C65C1',
      foregroundImage: `${images}/adaptive-foreground.png`,
      monochromeImage: `${images}/adaptive-monochrome.png`,
    },
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        data: [
          { scheme: 'https', host: webHost },
          { scheme: 'https', host: apiHost, pathPrefix: '/deeplinks/' },
        ],
        category: ['BROWSABLE', 'DEFAULT'],
      },
    ],
    // The system's own picker hands over what is chosen: the app never looks through anybody's photos.
    blockedPermissions: [
      'android.permission.READ_MEDIA_AUDIO',
      'android.permission.READ_MEDIA_IMAGES',
      'android.permission.READ_MEDIA_VIDEO',
      'android.permission.READ_MEDIA_VISUAL_USER_SELECTED',
      'android.permission.RECORD_AUDIO',
      'android.permission.SYSTEM_ALERT_WINDOW',
      'android.permission.WRITE_CONTACTS',
    ],
  },
  web: { bundler: 'metro', output: 'single', favicon: `${images}/favicon.png` },
  plugins: [
    [
      'expo-splash-screen',
      {
        image: `${images}/splash.png`,
        imageWidth: 160,
        backgroundColor: '#FFFFFF',
        dark: { image: `${images}/splash-dark.png`, backgroundColor: '#191420' },
      },
    ],
    [
      'expo-notifications',
      { icon: `${images}/notification.png`, color: '#7C65C1', defaultChannel: 'default' },
    ],
    [
      'expo-camera',
      {
        cameraPermission:
          'Brimlark uses the camera to scan QR codes, for example to sign in on another phone.',
        recordAudioAndroid: false,
      },
    ],
    [
      'expo-image-picker',
      {
        photosPermission:
          'Brimlark opens your photos so that you can add pictures and videos to quibs and your profile.',
        microphonePermission: false,
      },
    ],
    [
      'expo-media-library',
      {
        photosPermission:
          'Brimlark opens your photos so that you can add pictures and videos to quibs and your profile.',
        savePhotosPermission: 'Brimlark saves the pictures you choose to your photos.',
      },
    ],
    [
      'expo-contacts',
      { contactsPermission: 'Brimlark looks through your contacts to find people you know on Vellomire.' },
    ],
    [
      'expo-location',
      {
        locationWhenInUsePermission: locationPermission,
        // Never asked for, but the store wants a reason for all that the library could ask for.
        locationAlwaysAndWhenInUsePermission: locationPermission,
        locationAlwaysPermission: locationPermission,
        locationFullAccuracyPermission: false,
        motionUsagePermission: false,
      },
    ],
    'expo-secure-store',
    'expo-iap',
    'expo-video',
    'expo-localization',
    'expo-font',
    'expo-asset',
    'expo-web-browser',
  ],
};

export default withRoomForServerData(config);
