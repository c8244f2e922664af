/*
 * Bans, unbans and invites channel members, with a bottom sheet to confirm first where one is
 * needed. Each exported hook wires an API write, wrapped so that its outcome becomes a toast, to a
 * sheet, and hands back the sheet element together with a function that opens it. The caller has
 * to render that element, because opening goes through a ref that stays empty until the sheet is
 * mounted. Failures are reported through trackError and are not passed on to the caller.
 */
import { useRef } from 'react';
import { useInviteToChannel as useInviteWrite } from '@/api/channels/channelInvites';
import {
  useBanUserFromChannel as useBanWrite,
  useUnbanUserFromChannel as useUnbanWrite,
} from '@/api/channels/channelModeration';
import type { UserRecord } from '@/api/records/UserRecord';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { renderChannelKey } from '@/components/quibs/text/linkifyText';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { ConfirmActionBottomSheet } from '@/components/sheets/ConfirmActionBottomSheet';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { Text2 } from '@/components/text/Text2';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { resolveUsername, resolveUsernameShort } from '@/utilities/userNames';
import { PersonXIcon } from './icons';

/**
 * Only the two user fields that are read here are required, so a caller without a full user record
 * can still use these hooks.
 */
type Target = { channelKey: string; user: Pick<UserRecord, 'zun' | 'username'> };

/**
 * Fixes the glyph so that it can be passed as an Icon component; size, color and the like come
 * from whoever renders it.
 */
const AlertIcon = (props: GlyphProps) => <Octicons name="alert" {...props} />;

/**
 * The parts are joined without a separator, so callers put the space into the text themselves:
 * "Failed to ban " plus a name, or a name plus " was banned".
 */
const ToastText = ({ before, name, after }: { before?: string; name: string; after?: string }) => (
  <Text2 color="light">
    {before}
    <Text2 color="light" weight="semibold">
      {name}
    </Text2>
    {after}
  </Text2>
);

// These three actions never reject: every outcome ends in a toast.

const useBanUserFromChannel = () => {
  const ban = useBanWrite();
  const toast = useRootToast();
  return async ({ channelKey, user }: Target) => {
    // Resolved ahead of the request because both the success and the failure toast show it.
    const name = resolveUsernameShort(user);
    try {
      await ban({ channelKey, banZun: user.zun });
      toast.show(<ToastText name={name} after=" was banned" />, { type: 'success' });
    } catch (cause) {
      // The original error travels as the cause, so reports share one message and still keep the
      // detail.
      trackError(new Error('Failed to ban user from channel', { cause }));
      toast.show(<ToastText before="Failed to ban " name={name} />, { type: 'error' });
    }
  };
};

const useUnbanUserFromChannel = () => {
  const unban = useUnbanWrite();
  const toast = useRootToast();
  return async ({ channelKey, user }: Target) => {
    try {
      // The success toast waits for this call; a rejection skips it and goes to the catch below.
      await unban({ channelKey, unbanZun: user.zun });
      toast.show(`${resolveUsernameShort(user)} was unbanned`, { type: 'generic' });
    } catch (cause) {
      trackError(new Error('Failed to unban user', { cause }));
      toast.show('Failed to unban user', { type: 'danger', placement: 'top' });
    }
  };
};

/**
 * Takes a display name that is already resolved, unlike the two hooks above, which resolve it from
 * the user.
 */
const useInviteToChannel = () => {
  const invite = useInviteWrite();
  const toast = useRootToast();
  return async ({ channelKey, zun, username }: { channelKey: string; zun: number; username: string }) => {
    try {
      await invite({ channelKey, zun });
      toast.show(<ToastText before="Invite sent to " name={username} />);
    } catch (cause) {
      trackError(new Error('Failed to invite user to channel', { cause }));
      toast.show('Failed to invite user', { type: 'danger', placement: 'top' });
    }
  };
};

// Each confirmation returns `Component`, an element that the caller renders once.

export const useConfirmBanUserBottomSheetModal = ({ channelKey, user }: Target) => {
  const ban = useBanUserFromChannel();
  const sheet = useBottomSheetModalRef();
  // A ref, not state: the callback changes per opening and must be readable at dismissal without a
  // new render.
  const afterDismiss = useRef<() => void>(undefined);
  return {
    open: ({ onDismiss }: { onDismiss?: () => void } = {}) => {
      // Set before presenting, and also when no callback is given, so that one from an earlier
      // opening cannot run again.
      afterDismiss.current = onDismiss;
      sheet.current?.present();
    },
    Component: (
      <BottomSheetModal
        name="confirmBanUserFromChannel"
        ref={sheet}
        onDismiss={() => afterDismiss.current?.()}
      >
        <ConfirmActionBottomSheet
          onConfirm={() => ban({ channelKey, user })}
          Icon={PersonXIcon}
          title="Ban from channel"
          confirmText="Ban"
          destructive
          Body={
            <Text2>
              <Text2 weight="semibold">{resolveUsername(user)}</Text2> will be unable to reply to quibs in{' '}
              <Text2 weight="semibold">{renderChannelKey(channelKey)}</Text2>
            </Text2>
          }
        />
      </BottomSheetModal>
    ),
  };
};

export const useConfirmUnbanUserBottomSheetModal = ({
  channelKey,
  user,
  onConfirm,
}: Target & { onConfirm?: () => void }) => {
  const unban = useUnbanUserFromChannel();
  const sheet = useBottomSheetModalRef();
  // The caller's onConfirm runs before the request is sent, so it cannot tell whether the unban
  // succeeded. The promise can be dropped because the action handles its own failures.
  const confirm = () => {
    onConfirm?.();
    void unban({ channelKey, user });
  };
  return {
    open: () => sheet.current?.present(),
    Component: (
      <BottomSheetModal name="confirmUnbanUserFromChannel" ref={sheet}>
        <ConfirmActionBottomSheet
          onConfirm={confirm}
          Icon={PersonXIcon}
          title="Unban from channel"
          confirmText="Unban"
          Body={
            <Text2>
              <Text2 weight="semibold">{resolveUsername(user)}</Text2> will be able to reply to quibs and all
              existing replies will be unhidden
            </Text2>
          }
        />
      </BottomSheetModal>
    ),
  };
};

/** Invites at once, unless the user was removed from the channel before. */
export const useConfirmInviteRestrictedBottomSheetModal = ({
  channelKey,
  user,
  restricted,
  onDismiss,
}: Target & { restricted?: boolean; onDismiss?: () => void }) => {
  const inviteToChannel = useInviteToChannel();
  const username = resolveUsernameShort(user);
  // Shared by both paths: called directly for an unrestricted user, or by the sheet's confirm
  // button for a restricted one.
  const invite = () => inviteToChannel({ channelKey, zun: user.zun, username });
  const sheet = useBottomSheetModalRef();
  return {
    // An undefined restricted counts as unrestricted. The promise then settles after the invite
    // and its toast; for a restricted user it settles once the sheet has been told to open, before
    // any decision is made.
    inviteOrOpen: async () => (restricted ? sheet.current?.present() : invite()),
    Component: (
      <BottomSheetModal name="confirmInviteRestricted" ref={sheet} onDismiss={onDismiss}>
        <ConfirmActionBottomSheet
          onConfirm={invite}
          Icon={AlertIcon}
          title="Previously removed"
          destructive
          Body={
            <Text2>
              <Text2 weight="semibold">{username}</Text2> was previously removed from this channel. Are you
              sure you want to add them back?
            </Text2>
          }
        />
      </BottomSheetModal>
    ),
  };
};
