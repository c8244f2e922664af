/*
 * Maps route names to the settings screens, for use as a screen table. Most of these names are
 * what other code passes to push, such as 'PreferredWallet' from the settings menu, so renaming a
 * key means changing its callers as well.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { AdvancedScreen } from './Advanced/AdvancedScreen';
import { DataUsageScreen } from './DataUsage/DataUsageScreen';
import {
  DirectQuibSettingsOthersScreen,
  DirectQuibSettingsRecommendedScreen,
  DirectQuibSettingsScreen,
} from './DirectQuibSettings/deliveryScreens';
import { FeedsScreen } from './Feeds/FeedsScreen';
import { MutedKeywordScreen } from './MutedKeyword/MutedKeywordScreen';
import { MutedKeywordsScreen } from './MutedKeywords/MutedKeywordsScreen';
import { NotificationSettingsScreen } from './NotificationSettings/NotificationSettingsScreen';
import { PreferredWalletScreen } from './PreferredWallet/PreferredWalletScreen';
import { QuibsAndUsersSettingsScreen } from './QuibsAndUsersSettings/QuibsAndUsersSettingsScreen';
import { SettingsScreen } from './Settings/SettingsScreen';

/**
 * Each entry is a function, so the imported screen is read when the entry is called and not while
 * this module loads. The satisfies check at the end tests the table against ScreenTable but keeps
 * the exact key names in its type.
 */
export const settingsScreens = {
  Advanced: () => AdvancedScreen,
  DataUsage: () => DataUsageScreen,
  DirectQuibSettings: () => DirectQuibSettingsScreen,
  DirectQuibSettingsOthers: () => DirectQuibSettingsOthersScreen,
  DirectQuibSettingsRecommended: () => DirectQuibSettingsRecommendedScreen,
  Feeds: () => FeedsScreen,
  MutedKeyword: () => MutedKeywordScreen,
  MutedKeywords: () => MutedKeywordsScreen,
  NotificationSettings: () => NotificationSettingsScreen,
  QuibsAndUsersSettings: () => QuibsAndUsersSettingsScreen,
  PreferredWallet: () => PreferredWalletScreen,
  Settings: () => SettingsScreen,
} satisfies ScreenTable;
