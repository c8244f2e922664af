import type { ScreenTable } from '@/components/screen/buildScreen';
import { SettingsScreen } from './Settings/SettingsScreen';

export const settingsScreens = {
  Settings: () => SettingsScreen,
} satisfies ScreenTable;
