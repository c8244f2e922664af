/*
 * Shows the user's channels in three tabs, one for each way of relating to a channel: moderating,
 * membership and following. The `tabs` table drives both the tab view and the prefetching, so its
 * keys have to be valid categories as well as tab keys. The view is reported once on mount, while
 * prefetching is repeated on focus.
 */
import { StyleSheet } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePrefetchUserChannelsForCategory } from '@/api/channels/channelLists';
import { buildScreen } from '@/components/screen/buildScreen';
import { makePillTab } from '@/components/tabs/PillTab';
import { TabView } from '@/components/tabs/TabView';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnFocus } from '@/routing/useOnFocus';
import { useOnMount } from '@/utilities/hooks';
import { ManageChannelsForCategory } from './ManageChannelsForCategory';

/**
 * The tab table takes components rather than elements, so each category gets a small component
 * without props. They are defined at module level to keep their identity between renders;
 * otherwise React would remount the lists.
 */
const Moderated = () => <ManageChannelsForCategory category="moderate" />;
const Joined = () => <ManageChannelsForCategory category="member" />;
const Followed = () => <ManageChannelsForCategory category="follow" />;

/**
 * `as const` keeps the keys as literal types, which lets `prefetch` accept them as categories.
 */
const tabs = [
  { key: 'moderate', Tab: makePillTab({ name: 'Moderator' }), DeprecatedPreRenderedBody: Moderated },
  { key: 'member', Tab: makePillTab({ name: 'Member' }), DeprecatedPreRenderedBody: Joined },
  { key: 'follow', Tab: makePillTab({ name: 'Follower' }), DeprecatedPreRenderedBody: Followed },
] as const;

const ManageChannels = () => {
  const { atoms } = useTheme();
  const { zun } = useCurrentUser_UNSAFE();
  const { trackEvent } = useAnalytics();
  const prefetch = usePrefetchUserChannelsForCategory();
  useOnMount(() => trackEvent(SharedAmpEvent.ViewManageChannels, {}));
  useOnFocus(() => {
    // Requests the lists of all three tabs, not just the open one. The promises are deliberately
    // not awaited.
    for (const { key: category } of tabs) void prefetch({ zun, category });
  });
  return <TabView items={tabs} tabBarWrapperStyle={atoms.borderB} tabBarStyle={styles.pills} />;
};

export const ManageChannelsScreen = buildScreen(
  { name: 'ManageChannels', insetBottom: true },
  ManageChannels,
);

const styles = StyleSheet.create({
  pills: { paddingVertical: sizes.s3, paddingLeft: sizes.s4, paddingRight: 6 },
});
