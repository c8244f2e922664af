/*
 * Builds a group's invite link from its code, in full or without the scheme for display.
 */
import { webOrigin } from '@/settings';

/** Empty without a code. */
export const inviteLinkOf = (inviteCode: string | undefined) =>
  inviteCode ? `${webOrigin}/~/group/${inviteCode}` : '';

export const displayLinkOf = (inviteCode: string | undefined) =>
  inviteLinkOf(inviteCode).replace(/^https?:\/\//, '');
