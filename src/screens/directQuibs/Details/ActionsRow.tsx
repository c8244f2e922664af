/*
 * Shows the row of action tiles on a conversation's details screen and carries out what they do.
 * Muting, archiving and leaving follow one path: a press asks for confirmation where needed, then
 * runs an async action that makes the change and navigates away afterwards. The tile shows a
 * loading state from that action's `isBusy`. The row itself decides from the conversation which
 * tiles appear.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useAlterPlaintextDirectQuibConversationCategory } from '@/api/directQuibs/categories';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { activeMembers } from '@/components/directQuibs/groups/members';
import { useChangeMembers } from '@/components/directQuibs/groups/useChangeMembers';
import { AddMembersIcon } from '@/components/directQuibs/icons';
import { useConversationActions } from '@/components/directQuibs/manage/useConversationActions';
import { DollarCircleIcon } from '@/components/glyphs/DollarCircleIcon';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { usePayButton } from '@/components/wallet/pay/usePayButton';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { showAlert } from '@/platform/showAlert';
import type { NavigationActions } from '@/routing/navigationActions';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { usePush } from '@/routing/useNavigationMethods';
import { isGroupAdmin, isLastAdmin } from './details';
import { ScreenActionPressable } from './ScreenActionPressable';

type TileProps = { conversation: DirectQuibConversation };

/**
 * Kept apart because archiving and leaving both end here: the details belong to a conversation
 * that has just left its usual place.
 */
const toInbox = ({ navigate }: NavigationActions) => navigate('PlaintextDirectQuibs');

const confirm = (title: string, button: string) =>
  askToConfirm({ title, confirm: button, isDestructive: true });

const AddUserTile = ({ conversation }: TileProps) => {
  const { colors } = useTheme();
  const push = usePush();
  // The zuns of the active members go along, so that the next screen knows who is in the group
  // already. Someone who has left isn't among them unless `activeMembers` still counts them.
  const open = () =>
    push('PlaintextDirectQuibsCreateConversationAddMembers', {
      conversationId: conversation.conversationId,
      excludeZuns: activeMembers(conversation).map(({ zun }) => zun),
    });
  return (
    <ScreenActionPressable
      title="Add user"
      iconElement={<AddMembersIcon size={20} fill={colors.textDefault} />}
      onPress={open}
    />
  );
};

const PayTile = ({ user }: { user: UserRecord }) => {
  const { run, isBusy } = usePayButton({ user, via: 'direct-quib-conversation' });
  return (
    <ScreenActionPressable
      title="Pay"
      iconElement={<DollarCircleIcon size={20} />}
      loading={isBusy}
      onPress={run}
    />
  );
};

const MuteTile = ({ conversation }: TileProps) => {
  const act = useConversationActions(conversation);
  const navigateAfterWork = useNavigateAfterWork();
  // A missing viewer context reads as not muted, so the tile then offers to mute.
  const isMuted = conversation.viewerContext?.muted;
  const { run, isBusy } = useAsyncAction(async () => {
    // The screen closes only if the action reports success; a falsy result leaves the viewer where
    // they are.
    if (await act(isMuted ? 'unmute' : 'mute')) await navigateAfterWork(({ goBack }) => goBack());
  });
  // Only muting is confirmed. For a muted conversation the `||` stops at its first operand, so no
  // question is asked. The confirmation stays outside `run`, so the tile doesn't show as loading
  // while the question is open.
  const press = async () => {
    if (isMuted || (await confirm('Are you sure you want to mute this conversation?', 'Mute chat')))
      await run();
  };
  return (
    <ScreenActionPressable
      title={isMuted ? 'Unmute' : 'Mute'}
      iconName={isMuted ? 'bell' : 'bell-slash'}
      loading={isBusy}
      onPress={press}
    />
  );
};

const ArchiveTile = ({ conversation }: TileProps) => {
  const act = useConversationActions(conversation);
  const navigateAfterWork = useNavigateAfterWork();
  const isArchived = conversation.viewerContext?.category === 'archived';
  const { run, isBusy } = useAsyncAction(async () => {
    // Goes to the inbox rather than one screen back, since back would be the conversation that was
    // just moved. As with muting, a falsy result means no navigation.
    if (await act(isArchived ? 'unarchive' : 'archive')) await navigateAfterWork(toInbox);
  });
  const press = async () => {
    if (isArchived || (await confirm('Are you sure you want to archive this group?', 'Archive'))) await run();
  };
  return (
    <ScreenActionPressable
      title={isArchived ? 'Unarchive' : 'Archive'}
      iconName="archive"
      loading={isBusy}
      onPress={press}
    />
  );
};

/**
 * The texts for a group. `title` serves twice, as the tile's label and as the confirming button in
 * the dialog.
 */
const leaving = {
  title: 'Leave',
  icon: 'sign-out',
  question: 'Are you sure you want to leave this group?',
  failure: 'Failed to leave conversation',
};
const deleting = {
  title: 'Delete',
  icon: 'trash',
  question: 'Are you sure you want to delete this conversation?',
  failure: 'Unable to delete conversation',
};

/**
 * One tile with two meanings. In a group it removes the viewer from the members; in a one-to-one
 * conversation it moves the conversation to the `deleted` category for the viewer's zun. Both
 * share the confirmation, the error handling and the way out.
 */
const LeaveTile = ({ conversation }: TileProps) => {
  const { conversationId, isGroup, participants, viewerContext } = conversation;
  const { title, icon, question, failure } = isGroup ? leaving : deleting;
  const viewer = useCurrentUser_UNSAFE();
  const changeMembers = useChangeMembers(conversationId);
  const move = useAlterPlaintextDirectQuibConversationCategory();
  const navigateAfterWork = useNavigateAfterWork();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const { run, isBusy } = useAsyncAction(
    async () => {
      // Runs before the change, so it also counts attempts that fail, and `participant_count` is
      // the number before the viewer leaves.
      trackEvent(AmpEvent.LeaveDirectQuibsGroup, { participant_count: participants.length });
      if (isGroup) await changeMembers('remove', [viewer]);
      else
        await move({
          zun: viewer.zun,
          conversationId,
          fromCategory: viewerContext?.category,
          toCategory: 'deleted',
        });
      // Comes after the awaited change, so a rejection skips it: the viewer stays on the details
      // and sees the toast.
      await navigateAfterWork(toInbox);
    },
    {
      onError: error => {
        trackError(error);
        toast.show(failure, { type: 'danger' });
      },
    },
  );
  // The last admin gets an alert and no question, so `run` is never reached from here while that
  // holds. This keeps a group from losing its only admin through this tile.
  const press = async () => {
    if (isLastAdmin(conversation))
      showAlert("You're the only group admin, please add another admin before leaving.");
    else if (await confirm(question, title)) await run();
  };
  return (
    <ScreenActionPressable variant="danger" title={title} iconName={icon} loading={isBusy} onPress={press} />
  );
};

export const DirectQuibsConversationDetailsGroupActionsRow = ({ conversation }: TileProps) => {
  // Undefined for a group, which hides the pay tile: a payment needs one recipient.
  const counterParty = conversation.isGroup ? undefined : conversation.viewerContext?.counterParty;
  // Admins may add in any case, other members only if the group's preferences allow it. Missing
  // preferences give undefined, which renders nothing, just as false does.
  const canAdd =
    isGroupAdmin(conversation) || (conversation.isGroup && conversation.groupPreferences?.membersCanInvite);
  return (
    <View style={styles.row}>
      {canAdd && <AddUserTile conversation={conversation} />}
      {counterParty && <PayTile user={counterParty} />}
      <MuteTile conversation={conversation} />
      <ArchiveTile conversation={conversation} />
      <LeaveTile conversation={conversation} />
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: sizes.s2, paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
});
