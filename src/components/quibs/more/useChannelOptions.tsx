/*
 * Builds the menu rows for acting on a quib within its channel. The viewer's role there, the
 * viewer's zun and the quib go into quibAbilities, and its flags decide which rows exist. A row
 * runs a step, switches to a child sheet through openChild, or opens a confirmation. The
 * invitation and ban confirmations come back beside the rows, so the caller has to render both
 * parts of the result.
 */
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUnpinQuib } from '@/api/quibs/quibCuration';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { quibAbilities } from '@/components/channels/abilities';
import { useChannelModOrOwner } from '@/components/channels/channelRole';
import { PersonMinusIcon } from '@/components/channels/icons';
import {
  useConfirmBanUserBottomSheetModal,
  useConfirmInviteRestrictedBottomSheetModal,
} from '@/components/channels/moderation';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useHideStep } from './useHideStep';
import { destructive, option } from './useMoreActionOptions';

export type ChannelChildSheet = 'pin' | 'remove' | 'ban';

type Menu = {
  quib: QuibRecord;
  isPinned: boolean;
  close: () => void;
  openChild: (child: ChannelChildSheet) => void;
  /**
   * Reaches the ban confirmation alone; no other row here passes it on.
   */
  onDismiss: () => void;
};

/**
 * A rejected request skips both the success toast and the event, because they follow the await;
 * the error is left to useAsyncAction and its onError handler.
 */
const useUnpinStep = (quibHash: string, channelKey: string) => {
  const unpinQuib = useUnpinQuib();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  return useAsyncAction(
    async () => {
      await unpinQuib({ quibHash, channelKey });
      toast.show('Quib unpinned', { type: 'success' });
      trackEvent(SharedAmpEvent.ClickUnpinQuib);
    },
    { onError: useFailureToast() },
  ).run;
};

/** The rows for those who moderate the quib's channel, and the confirmations to render beside the menu. */
export const useChannelOptions = ({ quib, isPinned, close, openChild, onDismiss }: Menu) => {
  // Falls back to a string when the quib has no channel, since the hooks below run on every render
  // and cannot be skipped.
  const channelKey = quib.channel?.key ?? '';
  const viewerZun = useCurrentUser()?.zun;
  const viewerRole = useChannelModOrOwner(channelKey);
  const abilities = quibAbilities({ viewerZun, viewerRole, quib });
  const target = { channelKey, user: quib.author };
  const restricted = quib.channel?.authorContext?.restricted;
  const invitation = useConfirmInviteRestrictedBottomSheetModal({ ...target, restricted });
  const { run: invite } = useAsyncAction(invitation.inviteOrOpen);
  const ban = useConfirmBanUserBottomSheetModal(target);
  const unpin = useUnpinStep(quib.hash, channelKey);
  const hide = useHideStep(quib);

  // Closes the menu before act starts and does not wait for its result. Nothing here catches a
  // rejection, so act has to deal with its own failures.
  const closeAnd = (act: () => unknown) => () => {
    close();
    void act();
  };
  const confirmBan = () => {
    openChild('ban');
    ban.open({ onDismiss });
  };
  // A missing ability leaves false in the list, which the filter below drops. With canPinQuib set,
  // isPinned true gives the row that closes the menu and unpins, while false gives the row that
  // opens the 'pin' child.
  const options: (ButtonGroupOption | false)[] = [
    abilities.canAddAsMember && option('Invite to channel', 'person-add', invite),
    abilities.canPinQuib &&
      (isPinned
        ? option('Unpin from channel', 'pin-slash', closeAnd(unpin))
        : option('Pin to channel', 'pin', () => openChild('pin'))),
    abilities.canHideQuib && destructive('Hide from channel', 'eye-closed', closeAnd(hide)),
    abilities.canRemoveAsMember && {
      label: 'Remove from channel',
      icon: props => <PersonMinusIcon {...props} />,
      destructive: true,
      onPress: () => openChild('remove'),
    },
    abilities.canBanFromChannel && destructive('Ban from channel', 'circle-slash', closeAnd(confirmBan)),
  ];
  return {
    options: options.filter(row => row !== false),
    confirmations: (
      <>
        {invitation.Component}
        {ban.Component}
      </>
    ),
  };
};
