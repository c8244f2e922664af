import { StyleSheet } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { type UserChannelCategory, usePrefetchUserChannelsForCategory } from '@/api/channels/channelLists';
import { buildScreen } from '@/components/screen/buildScreen';
import { makePillTab } from '@/components/tabs/PillTab';
import { TabView } from '@/components/tabs/TabView';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnFocus } from '@/routing/useOnFocus';
import { useOnMount } from '@/utilities/hooks';
import { ManageChannelsForCategory } from './ManageChannelsForCategory';

const tabFor = (category: UserChannelCategory, name: string) => ({
  key: category,
  Tab: makePillTab({ name }),
  DeprecatedPreRenderedBody: () => <ManageChannelsForCategory category={category} />,
});

const tabs = [tabFor('moderate', 'Moderator'), tabFor('member', 'Member'), tabFor('follow', 'Follower')];

const ManageChannels = () => {
  const { styles: atoms } = useTheme();
  const { zun } = useCurrentUser_UNSAFE();
  const { trackEvent } = useAnalytics();
  const prefetch = usePrefetchUserChannelsForCategory();
  useOnMount(() => trackEvent(SharedAmpEvent.ViewManageChannels, {}));
  useOnFocus(() => {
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
