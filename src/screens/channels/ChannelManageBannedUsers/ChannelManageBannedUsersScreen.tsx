/*
 * Shows a channel's banned users with a search box above them. The typed text is held here and
 * goes into the query, so the list follows the search, and the query result is handed whole to the
 * list.
 */
import { useState } from 'react';
import { useChannelBannedUsers } from '@/api/channels/channelUsers';
import { ChannelUserList, ChannelUserSearch } from '@/components/channels/ChannelUserList';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { useRefreshOnFocus } from '@/components/screen/useRefreshOnFocus';

const ChannelManageBannedUsersScreenContent = ({ route }: ScreenProps<'ChannelManageBannedUsers'>) => {
  const { channelKey } = route.params;
  const [query, setQuery] = useState('');
  const users = useChannelBannedUsers({ channelKey, query });
  // Coming back to this screen fetches again, so bans changed elsewhere in the meantime show up.
  useRefreshOnFocus(users.refetch);
  return (
    <>
      <ChannelUserSearch value={query} onChangeText={setQuery} />
      <ChannelUserList
        name="ChannelManageBannedUsersScreen"
        channelKey={channelKey}
        query={users}
        emptyMessage="No banned users"
      />
    </>
  );
};

export const ChannelManageBannedUsersScreen = buildScreen(
  { name: 'ChannelManageBannedUsers' },
  ChannelManageBannedUsersScreenContent,
);
