/*
 * Lists people who can be invited to a channel, each with a button that fits their relation to it.
 * The typed text goes straight into the user query, the shared list renders its result through
 * ListItem, and ListItem decides whether a row gets a button at all. Above the results the invite
 * link offers a second way to bring people in.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChannel } from '@/api/channels/channels';
import { useChannelUsersForInvite } from '@/api/channels/channelUsers';
import type { ChannelUser } from '@/api/records/ChannelUser';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { ChannelUserList, ChannelUserSearch } from '@/components/channels/ChannelUserList';
import type { ChannelUserRowProps } from '@/components/channels/ChannelUserListItem';
import { ChannelUserListItem } from '@/components/channels/ChannelUserListItem';
import { useManageChannelUser } from '@/components/channels/ManageChannelUser';
import type { GlyphProps } from '@/components/glyphs/glyphSets';
import { Octicons } from '@/components/glyphs/glyphSets';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { resolveUsername } from '@/utilities/userNames';
import { ShareInviteLink } from '../ShareInviteLink';

/**
 * Kept at module level so that it is the same component type on each render; an inline one would
 * be remounted every time.
 */
const CheckIcon = (props: GlyphProps) => <Octicons name="check" {...props} />;

const InviteButton = ({ channelUser }: { channelUser: ChannelUser }) => {
  const { inviteAsMember } = useManageChannelUser();
  // The button holds no state of its own. After a press it reads "Invited" only once the row comes
  // back with the relation 'pending-member'.
  switch (channelUser.relation) {
    case 'user-follower':
    case 'channel-follower':
      return (
        <ButtonV2
          title="Invite"
          accessibilityLabel={`Invite ${resolveUsername(channelUser.user)}`}
          height="xs"
          onPress={() => inviteAsMember(channelUser)}
        />
      );
    case 'pending-member':
      return <ButtonV2 title="Invited" variant="secondary" height="xs" Icon={CheckIcon} disabled />;
    // Takes in every relation not named above, so a newly added one reads "Member" until it gets
    // its own case. ListItem keeps 'none' from getting here.
    default:
      return <ButtonV2 title="Member" variant="secondary" height="xs" disabled />;
  }
};

const ListItem = (props: ChannelUserRowProps) => {
  const isStranger = props.channelUser.relation === 'none';
  return (
    <View style={isStranger && styles.dimmed}>
      <ChannelUserListItem
        {...props}
        Action={isStranger ? undefined : <InviteButton channelUser={props.channelUser} />}
      />
    </View>
  );
};

const ChannelManageInvitesScreenContent = ({ route }: ScreenProps<'ChannelManageInvites'>) => {
  const { channelKey } = route.params;
  const [query, setQuery] = useState('');
  const { inviteCode } = useChannel({ key: channelKey }).data;
  const users = useChannelUsersForInvite({ channelKey, query });
  // The link makes room for results from the first typed character and returns when the field is
  // emptied.
  return (
    <>
      <ChannelUserSearch value={query} onChangeText={setQuery}>
        {!query && !!inviteCode && <ShareInviteLink channelKey={channelKey} inviteCode={inviteCode} />}
      </ChannelUserSearch>
      <ChannelUserList
        name="ChannelManageInvitesScreen"
        channelKey={channelKey}
        query={users}
        Row={ListItem}
      />
    </>
  );
};

export const ChannelManageInvitesScreen = buildScreen(
  { name: 'ChannelManageInvites' },
  ChannelManageInvitesScreenContent,
);

const styles = StyleSheet.create({ dimmed: { opacity: 0.5 } });
