/*
 * Maps the route names of the zints and paid invite screens to functions that return their
 * components; satisfies checks the table's shape while keeping the exact route names in its type.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { PaidInviteScreen } from './PaidInvite/PaidInviteScreen';
import { PaidInviteShareScreen } from './PaidInviteShare/PaidInviteShareScreen';
import { PaidInviteSponsoredInvitesScreen } from './PaidInviteSponsoredInvites/PaidInviteSponsoredInvitesScreen';
import { ZintsScreen } from './Zints/ZintsScreen';

export const zintsScreens = {
  Zints: () => ZintsScreen,
  PaidInvite: () => PaidInviteScreen,
  PaidInviteShare: () => PaidInviteShareScreen,
  PaidInviteSponsoredInvites: () => PaidInviteSponsoredInvitesScreen,
} satisfies ScreenTable;
