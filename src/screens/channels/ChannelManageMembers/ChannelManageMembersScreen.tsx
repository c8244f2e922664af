/*
 * Lists a channel's users for management, with a search field above and an "Add member" button in
 * the header that opens the invite screen. The list is fetched again through useRefreshOnFocus, so
 * changes made on a screen pushed on top can show up on return.
 */
import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect, useState } from 'react';
import { useChannelUsersForManagement } from '@/api/channels/channelUsers';
import { ChannelUserList, ChannelUserSearch } from '@/components/channels/ChannelUserList';
import { groupByRole } from '@/components/channels/channelUserRows';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { HeaderIcon } from '@/components/screen/HeaderIcon';
import { useRefreshOnFocus } from '@/components/screen/useRefreshOnFocus';
import { usePush } from '@/routing/useNavigationMethods';

const ChannelManageMembersScreenContent = ({ route }: ScreenProps<'ChannelManageMembers'>) => {
  const { channelKey } = route.params;
  const [query, setQuery] = useState('');
  const users = useChannelUsersForManagement({ channelKey, query });
  useRefreshOnFocus(users.refetch);

  const navigation = useNavigation();
  const push = usePush();
  // A layout effect sets the button before the screen is painted, so the header doesn't visibly
  // change. It runs again for another channelKey, which the press handler captures.
  useLayoutEffect(() => {
    navigation.setOptions({
      headerRight: () => (
        <HeaderIcon
          name="person-add-outline"
          label="Add member"
          onPress={() => push('ChannelManageInvites', { channelKey })}
        />
      ),
    });
  }, [navigation, push, channelKey]);

  // Only the full list is grouped by role; search results get no arranging function.
  return (
    <>
      <ChannelUserSearch value={query} onChangeText={setQuery} />
      <ChannelUserList
        name="ChannelManageMembersScreen"
        channelKey={channelKey}
        query={users}
        arrange={query ? undefined : groupByRole}
      />
    </>
  );
};

export const ChannelManageMembersScreen = buildScreen(
  { name: 'ChannelManageMembers' },
  ChannelManageMembersScreenContent,
);
