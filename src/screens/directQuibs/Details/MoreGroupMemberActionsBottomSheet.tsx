/*
 * Shows a bottom sheet with a member's avatar and name and two things to do: change the admin role
 * or remove the person from the group. The table of actions supplies the wording, icon and
 * analytics event for each choice, and its keys double as the action names passed to
 * changeMembers. A press first asks for confirmation, then sends the change, and the sheet closes
 * afterwards. The exported component supplies the modal, while the inner one holds the state and
 * the work.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { useChangeMembers } from '@/components/directQuibs/groups/useChangeMembers';
import { QuibAvatar } from '@/components/images/QuibAvatar';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { resolveUsernameShort } from '@/utilities/userNames';

/**
 * Adding a key here widens the Action type, and changeMembers has to accept that key as well,
 * because it is passed on unchanged. Each question is a function since the name is known only once
 * a member is given.
 */
const actions = {
  promote: {
    label: 'Make Group Admin',
    icon: 'arrow-up',
    question: (name: string) => `Are you sure you want to promote ${name} to admin?`,
    confirm: 'Promote',
    event: AmpEvent.PromoteMemberDirectQuibsGroup,
  },
  demote: {
    label: 'Dismiss as Admin',
    icon: 'arrow-down',
    question: (name: string) => `Are you sure you want to demote ${name} from admin?`,
    confirm: 'Demote',
    event: AmpEvent.DemoteMemberDirectQuibsGroup,
  },
  remove: {
    label: 'Remove from Group',
    icon: 'skip',
    question: (name: string) => `Are you sure you want to remove ${name}?`,
    confirm: 'Remove',
    event: AmpEvent.RemoveMemberDirectQuibsGroup,
  },
};

type Action = keyof typeof actions;
type MemberProps = { user: UserRecord; conversation: DirectQuibConversation };

/**
 * Rendered inside the modal, so that useSheet is called beneath the sheet that close should act
 * on.
 */
const MemberActions = ({ user, conversation }: MemberProps) => {
  const changeMembers = useChangeMembers(conversation.conversationId);
  const { close } = useSheet();
  const { trackEvent } = useAnalytics();
  const showFailure = useFailureToast();
  // As it was on opening: the option must not flip while its change is on its way.
  const [isAdmin] = useState(conversation.adminZuns?.includes(user.zun));
  const name = resolveUsernameShort(user);

  // Busy from the moment the change starts, not while the question is open. Both options read
  // isBusy, so a second change can't be started from here during the first.
  const { run, isBusy } = useAsyncAction(async (action: Action) => {
    // Sent before the request, so the event counts confirmed attempts, including those that then
    // fail.
    trackEvent(actions[action].event, {});
    // The failure is caught here rather than left to useAsyncAction, which lets the close below
    // run after an error too. The toast is then what tells the admin that nothing went through.
    await changeMembers(action, [user]).catch(showFailure);
    close();
  });
  const optionFor = (action: Action): ButtonGroupOption => {
    const { label, icon, question, confirm } = actions[action];
    return {
      label,
      icon,
      destructive: action === 'remove',
      enableHaptics: true,
      disabled: isBusy,
      onPress: async () => {
        // Declining ends here, with no event and no request. Demoting is marked destructive in
        // this question, although only removing is marked so in the list of options.
        if (await askToConfirm({ title: question(name), confirm, isDestructive: action !== 'promote' }))
          await run(action);
      },
    };
  };
  return (
    <BottomSheetContentContainer>
      <View style={styles.member}>
        <QuibAvatar user={user} avatarDiameter={80} disabled />
        <Text2 role="heading" size="2xl" weight="semibold">
          {name}
        </Text2>
      </View>
      <ButtonGroup options={[optionFor(isAdmin ? 'demote' : 'promote'), optionFor('remove')]} />
    </BottomSheetContentContainer>
  );
};

/** What an admin can do to another member. */
export const MoreGroupMemberActionsBottomSheet = ({
  onDismiss,
  ...member
}: MemberProps & { onDismiss: () => void }) => (
  <AutoDisplayingBottomSheetModal name="MoreGroupMemberActionsBottomSheet" onDismiss={onDismiss}>
    <MemberActions {...member} />
  </AutoDisplayingBottomSheetModal>
);

const styles = StyleSheet.create({
  member: { alignItems: 'center', gap: sizes.s3, paddingBottom: sizes.s4 },
});
