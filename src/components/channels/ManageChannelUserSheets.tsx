/*
 * Holds the sheets with which an owner or moderator manages one user of a channel: the menu, two
 * removal confirmations, and the unban and invite dialogs. The menu shows what `userAbilities`
 * allows and gets its moderation steps as callbacks from `ManageChannelUserSheets`, which owns the
 * refs and the requests. Removals go through a confirmation sheet, while an invite to moderate is
 * sent straight from the menu. These three requests end in `attempt`, which closes the sheets and
 * reports a failure in a toast. Opening happens once, on mount, so each new request needs a new
 * instance.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useInviteToModerateChannel } from '@/api/channels/channelInvites';
import { useRemoveChannelMember, useRemoveChannelModerator } from '@/api/channels/channelModeration';
import type { ChannelUser } from '@/api/records/ChannelUser';
import type { ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { Avatar } from '@/components/images/Avatar';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { useOnMount } from '@/utilities/hooks';
import { resolveUsername } from '@/utilities/userNames';
import { userAbilities } from './abilities';
import { useChannelModOrOwner } from './channelRole';
import { PersonXIcon } from './icons';
import {
  useConfirmInviteRestrictedBottomSheetModal,
  useConfirmUnbanUserBottomSheetModal,
} from './moderation';
import { ConfirmRemoveMemberBottomSheet, ConfirmRemoveModeratorBottomSheet } from './removalConfirmations';

type Target = { channelKey: string; channelUser: ChannelUser };

/**
 * Steps that the parent carries out, because the sheets and dialogs they lead to are siblings of
 * the menu and not part of it.
 */
type Steps = Record<
  | 'inviteToChannel'
  | 'inviteToModerate'
  | 'confirmRemoveMember'
  | 'confirmRemoveModerator'
  | 'confirmUnbanUser',
  () => unknown
>;

const ManageChannelUserBottomSheet = ({ channelKey, channelUser, ...steps }: Target & Steps) => {
  const { user, channelContext } = channelUser;
  const { zun, username } = user;
  const viewerZun = useCurrentUser_UNSAFE().zun;
  // For a viewer who is neither owner nor moderator the role is undefined and each ability is
  // false. The menu then has just the profile and, for another user, the message option.
  const can = userAbilities({
    viewerZun,
    viewerRole: useChannelModOrOwner(channelKey),
    targetZun: zun,
    targetRole: channelContext.role,
    targetBanned: channelContext.banned,
  });
  const { close } = useSheet();
  const { push, navigate } = useNavigationMethods();
  // For options that leave the menu: it closes first and then acts. The removal and unban options
  // don't use it, since they open a confirmation from the menu and the sheets close once the user
  // confirms.
  const closeAnd = (act: () => unknown) => {
    close();
    act();
  };
  // The conversation's id is built from the two users, and `create` is passed because they may not
  // have one yet.
  const message = () =>
    navigate('PlaintextDirectQuibsConversation', {
      counterParty: user,
      conversationId: buildNonGroupConversationId({ participantZuns: [zun, viewerZun] }),
      create: true,
    });

  // An option that isn't allowed leaves false in the array, which is filtered out before the
  // buttons are drawn.
  const options: (ButtonGroupOption | false)[] = [
    {
      label: 'View profile',
      icon: 'person',
      onPress: () => closeAnd(() => push('User', { zun, username })),
    },
    zun !== viewerZun && { label: 'Message', icon: 'comment', onPress: () => closeAnd(message) },
    can.canAddAsModerator && {
      label: 'Add as moderator',
      icon: 'shield-check',
      onPress: () => closeAnd(steps.inviteToModerate),
    },
    can.canRemoveAsModerator && {
      label: 'Remove moderator',
      icon: 'shield-slash',
      destructive: true,
      onPress: steps.confirmRemoveModerator,
    },
    can.canAddAsMember && {
      label: 'Add as member',
      icon: 'person-add',
      onPress: () => closeAnd(steps.inviteToChannel),
    },
    can.canRemoveAsMember && {
      label: 'Remove member',
      icon: 'skip',
      destructive: true,
      onPress: steps.confirmRemoveMember,
    },
    can.canUnbanFromChannel && {
      label: 'Unban',
      // This icon is drawn by a component of its own, so it is passed as a function and not by
      // name.
      icon: props => <PersonXIcon {...props} />,
      onPress: steps.confirmUnbanUser,
    },
  ];
  return (
    <BottomSheetContentContainer style={styles.sheet}>
      <View style={styles.user}>
        <Avatar pfpUrl={user.pfp?.url} diameter={92} style={styles.avatar} />
        <Text2 size="2xl" weight="semibold" numberOfLines={1} accessibilityRole="header">
          {user.displayName}
        </Text2>
        <Text2 color="muted" numberOfLines={1}>
          {resolveUsername(user)}
        </Text2>
      </View>
      <ButtonGroup options={options.filter(option => option !== false)} />
    </BottomSheetContentContainer>
  );
};

/** The sheets for one user of a channel. On mount it opens the manage sheet, or starts an invite. */
export const ManageChannelUserSheets = ({ start, ...target }: Target & { start: 'manage' | 'invite' }) => {
  const { channelKey } = target;
  const { user, channelContext } = target.channelUser;
  const { zun } = user;
  const actorZun = useCurrentUser_UNSAFE().zun;
  const manageRef = useBottomSheetModalRef();
  const memberRef = useBottomSheetModalRef();
  const moderatorRef = useBottomSheetModalRef();
  const closeSheets = useCloseSheets();
  const toast = useRootToast();
  const inviteToModerate = useInviteToModerateChannel();
  const removeMember = useRemoveChannelMember();
  const removeModerator = useRemoveChannelModerator();

  // `write` is a request that has already started. The sheets close at once, without waiting for
  // it, so a failure can only show up as a toast. `report` goes to error tracking and `message` to
  // the user. They are the same text unless a third argument is given, as for the invite to
  // moderate.
  const attempt = (write: Promise<unknown>, report: string, message = report) => {
    closeSheets();
    write.catch(cause => {
      trackError(new Error(report, { cause }));
      toast.show(message, { type: 'danger', placement: 'top' });
    });
  };
  // The hook brings its own dialog, rendered at the end below, and sends the unban itself. Here
  // only the open sheets are closed after the user confirms.
  const unban = useConfirmUnbanUserBottomSheetModal({ channelKey, user, onConfirm: closeSheets });
  // `restricted` tells the hook whether it must ask before it invites. The same function serves
  // the menu's "Add as member" and a direct start with "invite".
  const invite = useConfirmInviteRestrictedBottomSheetModal({
    channelKey,
    user,
    restricted: channelContext.restricted,
  });

  // A later change of `start` or of the user opens nothing. The provider therefore gives each
  // request a new key: asking for the same user twice goes from id 1 to 2, which mounts these
  // sheets again. It has to wait for the mount because the ref is empty during the first render.
  useOnMount(() => {
    if (start === 'manage') manageRef.current?.present();
    else void invite.inviteOrOpen();
  });

  return (
    <>
      <BottomSheetModal name="manageChannelUser" ref={manageRef}>
        <ManageChannelUserBottomSheet
          {...target}
          inviteToChannel={invite.inviteOrOpen}
          inviteToModerate={() =>
            attempt(
              inviteToModerate({ channelKey, zun }),
              'Failed to invite to moderate',
              'Failed to invite user to moderate',
            )
          }
          confirmRemoveMember={() => memberRef.current?.present()}
          confirmRemoveModerator={() => moderatorRef.current?.present()}
          confirmUnbanUser={unban.open}
        />
      </BottomSheetModal>
      <BottomSheetModal name="confirmRemoveChannelMember" ref={memberRef}>
        <ConfirmRemoveMemberBottomSheet
          username={resolveUsername(user)}
          onConfirm={() =>
            attempt(removeMember({ channelKey, removeZun: zun, actorZun }), 'Failed to remove member')
          }
        />
      </BottomSheetModal>
      <BottomSheetModal name="confirmRemoveChannelModerator" ref={moderatorRef}>
        <ConfirmRemoveModeratorBottomSheet
          username={resolveUsername(user)}
          onConfirm={() =>
            attempt(removeModerator({ channelKey, zun, actorZun }), 'Failed to remove moderator')
          }
        />
      </BottomSheetModal>
      {unban.Component}
      {invite.Component}
    </>
  );
};

const styles = StyleSheet.create({
  sheet: { gap: sizes.s4 },
  user: { alignItems: 'center' },
  avatar: { marginBottom: sizes.s2 },
});
