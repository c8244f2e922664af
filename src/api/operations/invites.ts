import type { ZintsOffering } from '@/api/records/Offering';
import { bare, get, patch, post, put } from './operation';

export type SponsoredInvite = { code: string; state: string };

export const invitesOperations = {
  setInvitesViewed: bare.post('/v2/invites-viewed'),
  signupForInvite: post<{ email: string; inviterZun?: number; identifier?: string }>('/v2/signup-for-invite'),
  getBrimlarkSponsoredInvites: bare.get<{ invites: SponsoredInvite[] }>('/v2/brimlark-sponsored-invites'),
  createBrimlarkSponsoredInvite: bare.put<{ invites: SponsoredInvite[] }>('/v2/brimlark-sponsored-invites'),
  getInvite: get<{ inviteId?: string; inviteCode?: string }>('/v2/invite'),
  updatePaidInvite: patch<{ inviteId: string; inviteToChannelKeys: string[] }>('/v2/invite'),
  createInvite: put<{ idempotencyKey: string }, { inviteUrl: string }>('/v2/invite'),
  getInviteWithZintsOffering: bare.get<{ offering: ZintsOffering }>('/v2/invite-with-zints-offering'),
  getInvitersLeaderboard: bare.get('/v2/inviters-leaderboard'),
  getIsUserInvited: get<{ email: string }>('/v2/invites'),
  getInvitesAvailable: bare.get<unknown, { allocatedInvitesCount: number }>('/v2/invites-available'),
  getInvitesViewed: bare.get<{ viewed: boolean }>('/v2/invites-viewed'),
};
