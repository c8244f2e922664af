import { appArea } from './app/area';
import { channelsArea, streaksArea } from './channels/area';
import { composerArea } from './composer/area';
import { connectedAppsArea } from './connectedApps/area';
import { switches } from './core/switches';
import { devicesArea } from './devices/area';
import { directQuibsArea } from './directQuibs/area';
import { exploreArea } from './explore/area';
import { feedArea } from './feed/area';
import { miniAppsArea } from './miniApps/area';
import { olderFramesArea } from './miniApps/olderFrames/area';
import { notificationsArea } from './notifications/area';
import { onboardingArea } from './onboarding/area';
import { picturesArea } from './pictures/area';
import { purchasesArea } from './purchases/area';
import { quibsArea } from './quibs/area';
import { settingsArea } from './settings/area';
import { signInArea } from './signIn/area';
import { usersArea } from './users/area';
import { videosArea } from './videos/area';
import { walletArea } from './wallet/area';
import { zintsArea } from './zints/area';

/** Every area of the backend. Seeds run in this order, so an area comes after those it builds on. */
export const areas = {
  switches,
  app: appArea,
  pictures: picturesArea,
  videos: videosArea,
  users: usersArea,
  signIn: signInArea,
  onboarding: onboardingArea,
  channels: channelsArea,
  quibs: quibsArea,
  streaks: streaksArea,
  feed: feedArea,
  composer: composerArea,
  notifications: notificationsArea,
  directQuibs: directQuibsArea,
  explore: exploreArea,
  miniApps: miniAppsArea,
  olderFrames: olderFramesArea,
  devices: devicesArea,
  purchases: purchasesArea,
  zints: zintsArea,
  wallet: walletArea,
  connectedApps: connectedAppsArea,
  settings: settingsArea,
};
