import type { SponsoredInvite } from '@/api/operations/invites';

/** Every created invite uses up one of those allotted, but only open ones are shown. */
export const freeInvites = (allotted: number, invites: SponsoredInvite[]) => {
  const openCodes = invites.filter(({ state, code }) => state === 'valid' && code).map(({ code }) => code);
  const toCreate = allotted > invites.length ? allotted - invites.length : 0;
  return { openCodes, toCreate, shown: openCodes.length + toCreate };
};
