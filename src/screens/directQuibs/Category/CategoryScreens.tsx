import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import {
  useDirectQuibInboxByAccount,
  useOptimisticallyMarkRequestsAsRead,
  useRefreshInboxTop,
} from '@/api/directQuibs/inbox';
import { RequestsIcon } from '@/components/directQuibs/icons';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { buildScreen } from '@/components/screen/buildScreen';
import { useRefreshOnFocus } from '@/components/screen/useRefreshOnFocus';
import { Empty } from '@/components/states/Empty';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnFocus } from '@/routing/useOnFocus';
import { ConversationList } from '../ConversationList';

const emptyTexts = {
  archived: { message: 'No archived direct quibs', subMessage: 'Archived direct quibs will appear here.' },
  request: {
    message: 'No new requests',
    subMessage: 'Direct quib requests from unknown senders will apear here.',
  },
};

const EmptyIcon = () => {
  const { colors, dark } = useTheme();
  return (
    <View style={[styles.icon, { backgroundColor: colors.bgPillTabActive }]}>
      <RequestsIcon size={24} fill={dark ? colors.textLight : colors.textAction} />
    </View>
  );
};

const CategoryInbox = ({ category }: { category: keyof typeof emptyTexts }) => {
  const { styles: atoms } = useTheme();
  const { zun } = useCurrentUser_UNSAFE();
  const inbox = useDirectQuibInboxByAccount({ zun, category });
  const { refreshControl } = usePullToRefreshInfinite(inbox);
  const markRequestsAsRead = useOptimisticallyMarkRequestsAsRead();
  const { trackEvent } = useAnalytics();
  useOnFocus(() => {
    if (category === 'request') markRequestsAsRead({ zun });
    trackEvent(AmpEvent.ViewDirectQuibsInbox, { inbox: category });
  });
  const refreshTop = useRefreshInboxTop();
  useRefreshOnFocus(() => refreshTop({ zun, category }));
  return (
    <View style={[atoms.flex1, atoms.borderT]}>
      <ConversationList
        conversations={inbox.flatData}
        query={inbox}
        shouldShowConversationTag={category === 'request'}
        refreshControl={refreshControl}
        empty={
          <View style={styles.empty}>
            <Empty {...emptyTexts[category]} icon={<EmptyIcon />} justify="start" />
          </View>
        }
      />
    </View>
  );
};

const ArchivedInbox = () => <CategoryInbox category="archived" />;
const RequestsInbox = () => <CategoryInbox category="request" />;

export const DirectQuibsArchivedScreen = buildScreen({ name: 'DirectQuibsArchived' }, ArchivedInbox);
export const DirectQuibsRequestsScreen = buildScreen({ name: 'DirectQuibsRequests' }, RequestsInbox);

const styles = StyleSheet.create({
  empty: { paddingTop: sizes.s15 },
  icon: { width: 54, height: 54, borderRadius: 27, alignItems: 'center', justifyContent: 'center' },
});
