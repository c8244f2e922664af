import type { UserRecord } from '@/api/records/UserRecord';
import { resolveUsername } from '@/utilities/userNames';

export const visibilityDelayNote = 'Changes may take a few minutes to be reflected.';

export const getUserMarkInvisibleDisclaimer = ({ user, blocked }: { user: UserRecord; blocked: boolean }) =>
  `${resolveUsername(user)} is ${blocked ? 'blocked' : 'muted'}`;

/** Takes the user as they were before the change. */
export const getUserMarkVisibleDisclaimer = ({ user }: { user: UserRecord }) =>
  `${resolveUsername(user)} is ${user.viewerContext?.blocking ? 'unblocked' : 'unmuted'}`;
