/*
 * Shows the archived conversations and the requests through one component. The category selects
 * the query, the texts for an empty list and whether conversations carry a tag. Coming into focus
 * tracks a view and refreshes the top of the list, and for requests it also marks them as read.
 */
import { View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import {
  useDirectQuibInboxByAccount,
  useOptimisticallyMarkRequestsAsRead,
  useRefreshInboxTop,
} from '@/api/directQuibs/inbox';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { buildScreen } from '@/components/screen/buildScreen';
import { useRefreshOnFocus } from '@/components/screen/useRefreshOnFocus';
import { Empty } from '@/components/states/Empty';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnFocus } from '@/routing/useOnFocus';
import { ConversationList } from '../ConversationList';

/**
 * The keys double as the set of categories, since the prop type of CategoryInbox is derived from
 * them. A new category therefore starts with its texts here.
 */
const emptyTexts = {
  archived: {
    icon: 'archive',
    message: 'No archived direct quibs',
    subMessage: 'Archived direct quibs will appear here.',
  },
  request: {
    icon: 'mail',
    message: 'No new requests',
    subMessage: 'Direct quib requests from unknown senders will apear here.',
  },
};

const CategoryInbox = ({ category }: { category: keyof typeof emptyTexts }) => {
  const { atoms } = useTheme();
  const { zun } = useCurrentUser_UNSAFE();
  const inbox = useDirectQuibInboxByAccount({ zun, category });
  const { refreshControl } = usePullToRefreshInfinite(inbox);
  const markRequestsAsRead = useOptimisticallyMarkRequestsAsRead();
  const { trackEvent } = useAnalytics();
  // Tied to focus and not to mounting, so coming back to the screen counts as another view. Only
  // requests are marked as read; viewing the archive sends no such change.
  useOnFocus(() => {
    if (category === 'request') markRequestsAsRead({ zun });
    trackEvent(AmpEvent.ViewDirectQuibsInbox, { inbox: category });
  });
  const refreshTop = useRefreshInboxTop();
  // Separate from the pull to refresh, which works on the `inbox` query: this one asks for the top
  // of the same zun and category.
  useRefreshOnFocus(() => refreshTop({ zun, category }));
  return (
    <View style={[atoms.flex1, atoms.borderT]}>
      <ConversationList
        conversations={inbox.flatData}
        query={inbox}
        shouldShowConversationTag={category === 'request'}
        refreshControl={refreshControl}
        empty={<Empty {...emptyTexts[category]} justify="start" />}
      />
    </View>
  );
};

/**
 * buildScreen is given a component and not its props, so each wrapper fixes the category for its
 * route.
 */
const ArchivedInbox = () => <CategoryInbox category="archived" />;
const RequestsInbox = () => <CategoryInbox category="request" />;

export const DirectQuibsArchivedScreen = buildScreen({ name: 'DirectQuibsArchived' }, ArchivedInbox);
export const DirectQuibsRequestsScreen = buildScreen({ name: 'DirectQuibsRequests' }, RequestsInbox);
