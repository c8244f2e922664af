/*
 * Shows a channel's members and followers in two swipeable tabs. One index drives both the tab bar
 * and the pager, and a press or a swipe sets it. Each tab holds its own search text, so a search
 * in one doesn't filter the other.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { buildChannelUsersKey, channelUsersPageSize, useChannelUsers } from '@/api/channels/channelUsers';
import { ChannelUserList, ChannelUserSearch } from '@/components/channels/ChannelUserList';
import { usePullToRefreshInfiniteFirstPageOnly } from '@/components/lists/usePullToRefreshInfiniteFirstPageOnly';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { ControlledPager } from '@/components/tabs/ControlledPager';
import { buildTabBar } from '@/components/tabs/tabBars';
import { useDebouncedValue } from '@/utilities/hooks';

const routes = [
  { key: 'members', title: 'Members' },
  { key: 'followers', title: 'Followers' },
];

/**
 * A missing or unknown key gives -1 from findIndex, which Math.max lifts to 0, the Members tab;
 * 'followers' gives 1.
 */
const indexOfTab = (key: string | undefined) =>
  Math.max(
    0,
    routes.findIndex(route => route.key === key),
  );

const TabBar = buildTabBar();

const UsersTab = ({ channelKey, filterToMembers }: { channelKey: string; filterToMembers: boolean }) => {
  const [text, setText] = useState('');
  // Short texts wait longer: "ab" rests for 250 ms, "abc" for 125 ms. The field itself shows
  // `text` without delay.
  const query = useDebouncedValue({ value: text, debounceDuration: text.length < 3 ? 250 : 125 });
  const users = useChannelUsers({ channelKey, filterToMembers, query });
  // The key is built from the same values as the query above, with the debounced `query` and not
  // `text`, so that it names the list on screen.
  const { refreshControl } = usePullToRefreshInfiniteFirstPageOnly(
    buildChannelUsersKey({ channelKey, filterToMembers, query, limit: channelUsersPageSize }),
    users.refetch,
  );
  return (
    <View style={styles.tab}>
      <ChannelUserSearch value={text} onChangeText={setText} />
      <ChannelUserList
        name="ChannelUsersScreen"
        channelKey={channelKey}
        query={users}
        refreshControl={refreshControl}
        onEndReachedThreshold={0.5}
      />
    </View>
  );
};

const ChannelUsersScreenContent = ({ route: { params } }: ScreenProps<'ChannelUsers'>) => {
  // initialTab counts on the first render only; later the index belongs to the user.
  const [index, setIndex] = useState(() => indexOfTab(params.initialTab));
  return (
    <>
      <TabBar navigationState={{ index, routes }} jumpTo={key => setIndex(indexOfTab(key))} />
      <ControlledPager lazy index={index} onSwipe={setIndex}>
        {routes.map(({ key }) => (
          <UsersTab key={key} channelKey={params.channelKey} filterToMembers={key === 'members'} />
        ))}
      </ControlledPager>
    </>
  );
};

export const ChannelUsersScreen = buildScreen({ name: 'ChannelUsers' }, ChannelUsersScreenContent);

const styles = StyleSheet.create({ tab: { flex: 1 } });
