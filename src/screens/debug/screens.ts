/*
 * Maps the debug route names to their screens. Each entry is a function returning a component, so
 * the component is looked up when the entry is called and not while the table is built. Checking
 * with "satisfies" holds the table to ScreenTable while its exact keys stay visible to the type
 * system.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { DebugCameraScreen } from './DebugCameraScreen';
import { DebugConnectWalletScreen } from './DebugConnectWallet/DebugConnectWalletScreen';
import { DebugEmbeddedWalletScreen } from './DebugEmbeddedWallet/DebugEmbeddedWalletScreen';
import { DebugMenuScreen } from './DebugMenu/DebugMenuScreen';
import { DebugReleaseScreen } from './DebugReleaseScreen';
import { DebugStorageScreen } from './DebugStorageScreen';
import {
  DebugCryptographyScreen,
  DebugErrorsScreen,
  DebugLogsScreen,
  DebugNavigationHistoryScreen,
  DebugTimeoutHistoryScreen,
} from './historyScreens';
import { DebugContactsScreen, DebugPushNotificationsScreen } from './permissionScreens';
import {
  DebugBenchmarksScreen,
  DebugFeedScreen,
  DebugImagesScreen,
  DebugInAppPurchasesScreen,
  DebugNavigateToScreen,
  DebugPasskeysScreen,
  DebugSyncChannelScreen,
  DebugUserQualityScreen,
} from './toolScreens';

/**
 * A key must equal the route that callers push. The menu row "Scanner", for example, pushes
 * DebugCamera, so it is the route and not the row's title that has to be found here.
 */
export const DebugScreens = {
  DebugMenu: () => DebugMenuScreen,
  DebugBenchmarks: () => DebugBenchmarksScreen,
  DebugCamera: () => DebugCameraScreen,
  DebugContacts: () => DebugContactsScreen,
  DebugCryptography: () => DebugCryptographyScreen,
  DebugErrors: () => DebugErrorsScreen,
  DebugFeed: () => DebugFeedScreen,
  DebugImages: () => DebugImagesScreen,
  DebugInAppPurchases: () => DebugInAppPurchasesScreen,
  DebugLogs: () => DebugLogsScreen,
  DebugNavigateTo: () => DebugNavigateToScreen,
  DebugNavigationHistory: () => DebugNavigationHistoryScreen,
  DebugPasskeys: () => DebugPasskeysScreen,
  DebugPushNotifications: () => DebugPushNotificationsScreen,
  DebugRelease: () => DebugReleaseScreen,
  DebugStorage: () => DebugStorageScreen,
  DebugSyncChannel: () => DebugSyncChannelScreen,
  DebugTimeoutHistory: () => DebugTimeoutHistoryScreen,
  DebugUserQuality: () => DebugUserQualityScreen,
  // This route and DebugEmbeddedWallet are listed in the menu for admins only; the table itself
  // makes no such distinction.
  DebugConnectWallet: () => DebugConnectWalletScreen,
  DebugEmbeddedWallet: () => DebugEmbeddedWalletScreen,
} satisfies ScreenTable;
