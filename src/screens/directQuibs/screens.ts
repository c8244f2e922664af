import type { ScreenTable } from '@/components/screen/buildScreen';
import { DirectQuibsArchivedScreen, DirectQuibsRequestsScreen } from './Category/CategoryScreens';
import { PlaintextDirectQuibsConversationScreen } from './Conversation/PlaintextDirectQuibsConversationScreen';
import { PlaintextDirectQuibsCreateConversationScreen } from './CreateConversation/PlaintextDirectQuibsCreateConversationScreen';
import { PlaintextDirectQuibsScreen } from './Inbox/PlaintextDirectQuibsScreen';
import { DirectQuibsSearchScreen } from './Search/DirectQuibsSearchScreen';

export const directQuibsScreens = {
  DirectQuibsArchived: () => DirectQuibsArchivedScreen,
  DirectQuibsRequests: () => DirectQuibsRequestsScreen,
  DirectQuibsSearch: () => DirectQuibsSearchScreen,
  PlaintextDirectQuibs: () => PlaintextDirectQuibsScreen,
  PlaintextDirectQuibsConversation: () => PlaintextDirectQuibsConversationScreen,
  PlaintextDirectQuibsCreateConversation: () => PlaintextDirectQuibsCreateConversationScreen,
} satisfies ScreenTable;
