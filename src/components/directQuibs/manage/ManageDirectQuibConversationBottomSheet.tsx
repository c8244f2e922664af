/*
 * Draws the management sheet: a header, a button to follow a person or view their profile, and the
 * options that manageOptions allows for the conversation. A choice takes one of two paths. Delete,
 * leave and muting a user ask for confirmation elsewhere and do not close this sheet themselves;
 * the others go through closeAnd, which closes the sheet and then acts. Once closeAnd has run, the
 * sheet keeps its last list and ignores further choices of that kind.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import {
  BellIcon,
  InboxMutedIcon,
  InboxPinnedIconEmpty,
  InboxPinnedSlashIcon,
  MarkReadIcon,
  MarkUnreadIcon,
} from '@/components/directQuibs/icons';
import { Avatar } from '@/components/images/Avatar';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useMuteUser } from '@/components/users/moderation/MuteUserProvider';
import { useChangeFollow } from '@/components/users/useChangeFollow';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsername, resolveUsernameShort } from '@/utilities/userNames';
import { type ManageOption, manageOptions } from './manageOptions';
import { useConversationActions } from './useConversationActions';

type RenderIcon = ButtonGroupOption['icon'];

/**
 * Adapts an icon component to the form ButtonGroup calls: the size is fixed here, while the colour
 * comes from the group at drawing time.
 */
const drawing =
  (Icon: typeof BellIcon): RenderIcon =>
  ({ color }) => <Icon size={22} fill={color} />;

/**
 * The Record type makes the compiler demand a row for each ManageOption, so a new option cannot be
 * added without a label. The press handler is missing here because it depends on the open
 * conversation; it is added when the list is drawn.
 */
const rows: Record<ManageOption, ButtonGroupOption> = {
  pin: { label: 'Pin', icon: drawing(InboxPinnedIconEmpty) },
  unpin: { label: 'Unpin', icon: drawing(InboxPinnedSlashIcon) },
  mute: { label: 'Mute chat', icon: drawing(BellIcon) },
  unmute: { label: 'Unmute chat', icon: drawing(InboxMutedIcon) },
  markUnread: { label: 'Mark as unread', icon: drawing(MarkUnreadIcon) },
  markRead: { label: 'Mark as read', icon: drawing(MarkReadIcon) },
  archive: { label: 'Archive', icon: 'archive' },
  unarchive: { label: 'Move to inbox', icon: 'inbox' },
  leave: { label: 'Leave', icon: 'sign-out', destructive: true },
  muteUser: { label: 'Mute user', icon: 'mute', destructive: true },
  delete: { label: 'Delete', icon: 'trash', destructive: true },
};

/**
 * The result of act is neither awaited nor read, so an action that returns a promise has to report
 * its own outcome.
 */
type CloseAnd = (act: () => unknown) => void;

const PersonOption = ({ person, closeAnd }: { person: UserRecord; closeAnd: CloseAnd }) => {
  const changeFollow = useChangeFollow();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const push = usePush();
  // The sheet is already closing when this runs, so success is reported by a toast and not inside
  // the sheet. The toast appears only if changeFollow resolves to something truthy.
  const follow = async () => {
    trackEvent(SharedAmpEvent.FollowUser, { 'is remove': false });
    if (await changeFollow(person, true))
      toast.show(`You are now following ${resolveUsername(person)}`, { type: 'success' });
  };
  const viewProfile = () => push('User', { zun: person.zun, username: person.username });
  // A person without a viewerContext counts as not followed and gets the follow button.
  const option = person.viewerContext?.following
    ? { label: 'View profile', icon: 'person', onPress: () => closeAnd(viewProfile) }
    : { label: 'Follow', icon: 'person-add', onPress: () => closeAnd(follow) };
  return <ButtonGroup options={[option]} />;
};

const Header = ({ conversation, person }: { conversation: DirectQuibConversation; person?: UserRecord }) => (
  <View style={styles.header}>
    {person ? (
      <Avatar pfpUrl={person.pfp?.url} diameter={80} />
    ) : (
      <GroupConversationImage imageURL={conversation.photoUrl} diameter={80} />
    )}
    <Text2 role="heading" size="2xl" weight="semibold" align="center" numberOfLines={2}>
      {person ? resolveUsernameShort(person) : conversation.name || 'Group'}
    </Text2>
  </View>
);

export const ManageDirectQuibConversationBottomSheet = ({
  conversation,
  close,
  promptToDelete,
  promptToLeave,
}: {
  conversation: DirectQuibConversation;
  close: () => void;
  promptToDelete: () => void;
  promptToLeave: () => void;
}) => {
  const options = manageOptions(conversation, useCurrentUser_UNSAFE().zun);
  // Reads the person through the user cache, with the conversation's counterparty as fallback.
  // Without either, the person's button is not drawn.
  const person = useGloballyCachedUser({ fallback: conversation.viewerContext?.counterParty });
  const runAction = useConversationActions(conversation);
  const { muteUser } = useMuteUser();
  // While the sheet slides away, its rows neither change nor act again.
  const [finalOptions, setFinalOptions] = useState<ManageOption[]>();

  // The order matters. Pinning can turn 'pin' into 'unpin' in the live options, so the current
  // list is stored before act runs and the closing sheet goes on showing "Pin". The stored list
  // doubles as the guard: a second tap finds it set and does nothing.
  const closeAnd: CloseAnd = act => {
    if (finalOptions) return;
    setFinalOptions(options);
    close();
    act();
  };
  const choose = (option: ManageOption) => {
    // Delete and leave only open their confirmation, so the list is not frozen and stays usable if
    // the viewer backs out. Ruling out 'muteUser' before closeAnd leaves runAction with just the
    // options it is meant to carry out. Muting needs a person and does nothing without one.
    if (option === 'delete') promptToDelete();
    else if (option === 'leave') promptToLeave();
    else if (option !== 'muteUser') closeAnd(() => runAction(option));
    // A confirmed mute closes every sheet.
    else if (person)
      void muteUser({
        targetZun: person.zun,
        username: resolveUsername(person),
        source: 'direct-quib-request',
      });
  };

  // A pair without a known person gets neither header nor person button, just the options.
  return (
    <BottomSheetContentContainer style={styles.content}>
      {(person || conversation.isGroup) && <Header conversation={conversation} person={person} />}
      {person && <PersonOption person={person} closeAnd={closeAnd} />}
      <ButtonGroup
        options={(finalOptions ?? options).map(option => ({
          ...rows[option],
          onPress: () => choose(option),
        }))}
      />
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  content: { gap: sizes.s4, paddingTop: sizes.s6 },
  header: { alignItems: 'center', gap: sizes.s2 },
});
