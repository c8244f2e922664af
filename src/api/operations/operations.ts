import { accountOperations } from './account';
import { adminOperations } from './admin';
import { appOperations } from './app';
import { channelsOperations } from './channels';
import { composerOperations } from './composer';
import { connectedAppsOperations } from './connectedApps';
import { directQuibsOperations } from './directQuibs';
import { exploreOperations } from './explore';
import { feedOperations } from './feed';
import { invitesOperations } from './invites';
import { miniAppsOperations } from './miniApps';
import { notificationsOperations } from './notifications';
import { onboardingOperations } from './onboarding';
import type { Operation } from './operation';
import { purchasesOperations } from './purchases';
import { quibActionsOperations } from './quibActions';
import { quibsOperations } from './quibs';
import { rewardsOperations } from './rewards';
import { settingsOperations } from './settings';
import { usersOperations } from './users';
import { vqOperations } from './vq';
import { walletOperations } from './wallet';
import { webPagesOperations } from './webPages';
import { zintsOperations } from './zints';

/** Every backend endpoint, keyed by its client method name. */
export const operations = {
  ...accountOperations,
  ...adminOperations,
  ...appOperations,
  ...channelsOperations,
  ...composerOperations,
  ...connectedAppsOperations,
  ...directQuibsOperations,
  ...exploreOperations,
  ...feedOperations,
  ...invitesOperations,
  ...miniAppsOperations,
  ...notificationsOperations,
  ...onboardingOperations,
  ...purchasesOperations,
  ...quibActionsOperations,
  ...quibsOperations,
  ...rewardsOperations,
  ...settingsOperations,
  ...usersOperations,
  ...vqOperations,
  ...walletOperations,
  ...webPagesOperations,
  ...zintsOperations,
};

export type Operations = typeof operations;
export type OperationName = keyof Operations;

/** An operation's input; `undefined` when it has none. */
export type InputOf<Name extends OperationName> =
  Operations[Name] extends Operation<infer Input, infer _ResponseBody> ? Input : never;

/** The type of an operation's response `data`. */
export type ResponseOf<Name extends OperationName> =
  Operations[Name] extends Operation<infer _Input, infer ResponseBody> ? ResponseBody : never;
