import type { ScreenTable } from '@/components/screen/buildScreen';
import { PlaintextDirectQuibsCreateConversationAddMembersScreen } from './AddMembers/PlaintextDirectQuibsCreateConversationAddMembersScreen';
import { DirectQuibsArchivedScreen, DirectQuibsRequestsScreen } from './Category/CategoryScreens';
import { PlaintextDirectQuibsConversationScreen } from './Conversation/PlaintextDirectQuibsConversationScreen';
import { PlaintextDirectQuibsCreateConversationScreen } from './CreateConversation/PlaintextDirectQuibsCreateConversationScreen';
import { DirectQuibsConversationDetailsScreen } from './Details/DirectQuibsConversationDetailsScreen';
import { DirectQuibsGroupEditScreen } from './GroupEdit/DirectQuibsGroupEditScreen';
import { DirectQuibsGroupInviteScreen } from './GroupInvite/DirectQuibsGroupInviteScreen';
import { DirectQuibsGroupInviteLinkScreen } from './GroupInviteLink/DirectQuibsGroupInviteLinkScreen';
import { PlaintextDirectQuibsScreen } from './Inbox/PlaintextDirectQuibsScreen';
import { DirectQuibsIntentScreen } from './Intent/DirectQuibsIntentScreen';
import { DirectQuibsSearchScreen } from './Search/DirectQuibsSearchScreen';

export const directQuibsScreens = {
  DirectQuibsArchived: () => DirectQuibsArchivedScreen,
  PlaintextDirectQuibsCreateConversationAddMembers: () =>
    PlaintextDirectQuibsCreateConversationAddMembersScreen,
  DirectQuibsGroupEdit: () => DirectQuibsGroupEditScreen,
  DirectQuibsGroupInviteLink: () => DirectQuibsGroupInviteLinkScreen,
  DirectQuibsGroupInvite: () => DirectQuibsGroupInviteScreen,
  DirectQuibsConversationDetailsScreen: () => DirectQuibsConversationDetailsScreen,
  DirectQuibsIntent: () => DirectQuibsIntentScreen,
  DirectQuibsRequests: () => DirectQuibsRequestsScreen,
  DirectQuibsSearch: () => DirectQuibsSearchScreen,
  PlaintextDirectQuibs: () => PlaintextDirectQuibsScreen,
  PlaintextDirectQuibsConversation: () => PlaintextDirectQuibsConversationScreen,
  PlaintextDirectQuibsCreateConversation: () => PlaintextDirectQuibsCreateConversationScreen,
} satisfies ScreenTable;
