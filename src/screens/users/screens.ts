import type { ScreenTable } from '@/components/screen/buildScreen';
import { CurrentUserScreen, UserScreen } from './User/UserScreen';
import { UserQualityScreen } from './UserQuality/UserQualityScreen';

export const usersScreens = {
  User: () => UserScreen,
  CurrentUser: () => CurrentUserScreen,
  UserQuality: () => UserQualityScreen,
} satisfies ScreenTable;
