import type { ScreenTable } from '@/components/screen/buildScreen';
import { AdvancedScreen } from './Advanced/AdvancedScreen';
import { PreferredWalletScreen } from './PreferredWallet/PreferredWalletScreen';
import { SettingsScreen } from './Settings/SettingsScreen';

export const settingsScreens = {
  Advanced: () => AdvancedScreen,
  PreferredWallet: () => PreferredWalletScreen,
  Settings: () => SettingsScreen,
} satisfies ScreenTable;
