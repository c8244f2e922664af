import type { ScreenTable } from '@/components/screen/buildScreen';
import { appScreens } from '@/screens/app/screens';
import { channelManagementScreens } from '@/screens/channels/managementScreens';
import { channelsScreens } from '@/screens/channels/screens';
import { composerScreens } from '@/screens/composer/screens';
import { connectedAppsScreens } from '@/screens/connectedApps/screens';
import { DebugScreens } from '@/screens/debug/screens';
import { pairingScreens } from '@/screens/devices/pairingScreens';
import { directQuibsScreens } from '@/screens/directQuibs/screens';
import { exploreScreens } from '@/screens/explore/screens';
import { feedScreens } from '@/screens/feed/screens';
import { devToolsScreens } from '@/screens/miniApps/devToolsScreens';
import { miniAppsScreens } from '@/screens/miniApps/screens';
import { notificationsScreens } from '@/screens/notifications/screens';
import { onboardingScreens } from '@/screens/onboarding/screens';
import { quibsScreens } from '@/screens/quibs/screens';
import { settingsScreens } from '@/screens/settings/screens';
import { signInScreens } from '@/screens/signIn/screens';
import { usersScreens } from '@/screens/users/screens';
import { walletScreens } from '@/screens/wallet/screens';
import { zintsScreens } from '@/screens/zints/screens';
import { storageScreens } from '@/screens/zints/storageScreens';

/** Every route's screen: a route without one is a type error. */
export const screens: Required<ScreenTable> = {
  ...appScreens,
  ...channelsScreens,
  ...exploreScreens,
  ...channelManagementScreens,
  ...directQuibsScreens,
  ...composerScreens,
  ...connectedAppsScreens,
  ...feedScreens,
  ...notificationsScreens,
  ...miniAppsScreens,
  ...onboardingScreens,
  ...pairingScreens,
  ...quibsScreens,
  ...settingsScreens,
  ...DebugScreens,
  ...devToolsScreens,
  ...signInScreens,
  ...storageScreens,
  ...walletScreens,
  ...usersScreens,
  ...zintsScreens,
};
