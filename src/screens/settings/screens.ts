import type { ScreenTable } from '@/components/screen/buildScreen';
import { AdvancedScreen } from './Advanced/AdvancedScreen';
import { SettingsScreen } from './Settings/SettingsScreen';

export const settingsScreens = {
  Advanced: () => AdvancedScreen,
  Settings: () => SettingsScreen,
} satisfies ScreenTable;
