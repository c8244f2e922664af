/*
 * Shows a conversation's details: its info, the action tiles, an invite link where it applies, and
 * the members. The route gives only an id; the conversation is refreshed on mount and passed down
 * by `WithConversation`, and groups take a detour through a component that fetches their invite
 * code. The member list then combines the participants with open invites, which are requested only
 * for admins. Admins can also press a member, which opens a sheet for managing that user.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useRefreshDirectQuibConversationOnMount } from '@/api/directQuibs/conversations';
import { useGetDirectQuibGroupInvites, usePlaintextDirectQuibGroupInvite } from '@/api/directQuibs/groups';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { useHeaderSubmit } from '@/components/fields/useEditorSubmit';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';
import { usePush } from '@/routing/useNavigationMethods';
import { WithConversation } from '../groupPieces';
import { DirectQuibsConversationDetailsGroupActionsRow } from './ActionsRow';
import { detailsMembers, isGroupAdmin, type ListedMember } from './details';
import { DirectQuibsConversationDetailsInfoRow } from './InfoRow';
import { DirectQuibsConversationDetailsInviteLinkRow } from './InviteLinkRow';
import { DirectQuibsConversationDetailsMemberRow, memberRowHeight } from './MemberRow';
import { MoreGroupMemberActionsBottomSheet } from './MoreGroupMemberActionsBottomSheet';

type DetailsProps = { conversation: DirectQuibConversation; inviteCode?: string };

const keyOf = ({ user }: ListedMember) => userKeyExtractor(user);

/**
 * Spares the list from measuring rows: the row at index 3 starts at three times `memberRowHeight`.
 * It holds only while the rows really have that fixed height, so a change to their layout must
 * change the constant too.
 */
const getItemLayout = (_: unknown, index: number) => ({
  index,
  length: memberRowHeight,
  offset: index * memberRowHeight,
});

/**
 * A component that draws nothing. Hooks can't be called conditionally, but a component can be
 * mounted conditionally, and that is how only admins get the header's button.
 */
const EditInHeader = ({ conversationId }: { conversationId: string }) => {
  const push = usePush();
  useHeaderSubmit({
    actionTextOverload: 'Edit',
    onPress: () => push('DirectQuibsGroupEdit', { conversationId }),
  });
  return null;
};

const AboveMembers = ({ conversation, inviteCode, memberCount }: DetailsProps & { memberCount: number }) => {
  const { conversationId, isGroup, viewerContext } = conversation;
  // A group the viewer hasn't accepted yet shows its info and members, but neither actions nor the
  // invite link. A one-to-one request isn't covered by this and keeps its action tiles.
  const isGroupRequest = isGroup && viewerContext?.category === 'request';
  // An admin sees the invite row even when there is no code, other members only when there is one.
  return (
    <>
      <DirectQuibsConversationDetailsInfoRow conversation={conversation} />
      {!isGroupRequest && <DirectQuibsConversationDetailsGroupActionsRow conversation={conversation} />}
      {!isGroupRequest && (isGroupAdmin(conversation) || !!inviteCode) && (
        <DirectQuibsConversationDetailsInviteLinkRow
          conversationId={conversationId}
          inviteCode={inviteCode}
        />
      )}
      <Text2 role="heading" color="muted" weight="semibold" style={styles.members}>
        {`Members (${memberCount})`}
      </Text2>
    </>
  );
};

const DirectQuibsConversationDetailsList = ({ conversation, inviteCode }: DetailsProps) => {
  const { atoms } = useTheme();
  const { conversationId } = conversation;
  const { zun } = useCurrentUser_UNSAFE();
  const isAdmin = isGroupAdmin(conversation);
  const invites = useGetDirectQuibGroupInvites({ conversationId, enabled: isAdmin }).flatData;
  // Checks `isAdmin` again because a disabled query may still hold data from before, and a viewer
  // who is no longer an admin shouldn't see the invitees.
  const invitees = isAdmin && invites ? invites.map(({ invitee }) => invitee) : [];
  // The count comes from the same call as the rows, and the heading uses it in place of the length
  // of `listed`.
  const { listed, memberCount } = detailsMembers(conversation, zun, invitees);
  // The member whose sheet is open, or undefined when there is none. Pressing a row sets it and
  // dismissing the sheet clears it. The sheet is keyed by zun, so choosing another user mounts a
  // new one with fresh state.
  const [managed, setManaged] = useState<UserRecord>();
  // Without admin rights `onPressMember` is undefined, so `managed` can't be set and the sheet
  // never opens.
  const renderMember = ({ item }: { item: ListedMember }) => (
    <RowBoundary rowKey={keyOf(item)}>
      <DirectQuibsConversationDetailsMemberRow {...item} onPressMember={isAdmin ? setManaged : undefined} />
    </RowBoundary>
  );
  return (
    <View style={[atoms.flex1, atoms.borderT]}>
      {isAdmin && <EditInHeader conversationId={conversationId} />}
      <FlatList
        renderItem={renderMember}
        keyExtractor={keyOf}
        getItemLayout={getItemLayout}
        data={listed}
        ListHeaderComponent={
          <AboveMembers conversation={conversation} inviteCode={inviteCode} memberCount={memberCount} />
        }
        // Only what fits below the header, so that a large group opens as fast as a small one.
        initialNumToRender={6}
        windowSize={5}
      />
      {managed && (
        <MoreGroupMemberActionsBottomSheet
          key={managed.zun}
          user={managed}
          conversation={conversation}
          onDismiss={() => setManaged(undefined)}
        />
      )}
    </View>
  );
};

/**
 * Separate from the list so that the invite hook runs for groups only; a one-to-one conversation
 * renders the list directly, without a code.
 */
const GroupDetails = ({ conversation }: DetailsProps) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { inviteCode } = usePlaintextDirectQuibGroupInvite({
    zun,
    conversationId: conversation.conversationId,
  }).data;
  return <DirectQuibsConversationDetailsList conversation={conversation} inviteCode={inviteCode} />;
};

const DirectQuibsConversationDetails = ({ route }: ScreenProps<'DirectQuibsConversationDetailsScreen'>) => {
  const { conversationId } = route.params;
  // Called outside `WithConversation`, so the refresh starts on mount whether or not a
  // conversation is there to show.
  useRefreshDirectQuibConversationOnMount({ conversationId });
  return (
    <WithConversation conversationId={conversationId}>
      {conversation =>
        conversation.isGroup ? (
          <GroupDetails conversation={conversation} />
        ) : (
          <DirectQuibsConversationDetailsList conversation={conversation} />
        )
      }
    </WithConversation>
  );
};

export const DirectQuibsConversationDetailsScreen = buildScreen(
  { name: 'DirectQuibsConversationDetailsScreen' },
  DirectQuibsConversationDetails,
);

const styles = StyleSheet.create({
  members: { paddingHorizontal: sizes.s4, paddingTop: sizes.s2, paddingBottom: sizes.s1 },
});
