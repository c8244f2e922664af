import { busyInbox } from './busyInbox';
import { channels } from './channels';
import { composer } from './composer';
import { conversation } from './conversation';
import { directQuibs } from './directQuibs';
import { explore } from './explore';
import { feed } from './feed';
import { groupDetails } from './groupDetails';
import { miniApps } from './miniApps';
import { notifications } from './notifications';
import { olderFrames } from './olderFrames';
import { profiles } from './profiles';
import { start } from './start';
import { swap } from './swap';
import type { Scenario } from './tools/session';
import { wallet } from './wallet';
import { walletStart } from './walletStart';

/** One scenario per area, under the name that `npm run bench -- <name>` takes. */
export const scenarios: Record<string, Scenario> = {
  start,
  walletStart,
  feed,
  explore,
  directQuibs,
  busyInbox,
  conversation,
  groupDetails,
  channels,
  profiles,
  composer,
  miniApps,
  olderFrames,
  swap,
  wallet,
  notifications,
};
