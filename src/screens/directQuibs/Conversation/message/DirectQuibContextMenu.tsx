/*
 * Builds the menu of actions for one message: copy and reply for everyone, pinning and deleting
 * where `messageRights` allows them. The actions come from a hook that ties the message to the
 * clipboard, the chat, the pin requests and the outbox. Each action closes the blur overlay by
 * calling its setter with no children, and the work goes on after that. Deleting is the exception
 * in order, as it asks before it closes.
 */
import { setStringAsync } from 'expo-clipboard';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePinDirectQuibMessage, useUnpinDirectQuibMessage } from '@/api/directQuibs/pins';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { InboxPinnedIconEmpty, InboxPinnedSlashIcon } from '@/components/directQuibs/icons';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useDeleteDirectQuib } from '@/directQuibs/outbox/OutboxProvider';
import { askToConfirm } from '@/platform/askToConfirm';
import { useBlurOverlay } from '@/state/BlurOverlay';
import { messageRights } from './overlayRules';
import type { Chat } from './useChat';

type MenuProps = { directQuib: DirectQuibMessage; conversation: DirectQuibConversation; chat: Chat };

const useMenuActions = ({ directQuib: message, conversation, chat }: MenuProps) => {
  const { conversationId, pinnedMessages } = conversation;
  const { setBlurOverlayChildren: close } = useBlurOverlay();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const showFailure = useFailureToast();
  const pinMessage = usePinDirectQuibMessage();
  const unpinMessage = useUnpinDirectQuibMessage();
  const deleteMessage = useDeleteDirectQuib();

  return {
    copy: () => {
      close();
      // The clipboard can fail in two ways, by resolving to false or by rejecting, and both end in
      // the failure toast.
      setStringAsync(message.message).then(
        isCopied =>
          isCopied
            ? toast.show('Copied message to clipboard', { type: 'success', placement: 'top' })
            : showFailure(new Error('The clipboard refused the message')),
        showFailure,
      );
    },
    reply: () => {
      close();
      chat.reply(message);
    },
    // The question comes up only if something is pinned already; with an empty or absent list the
    // message is pinned at once. The event is sent before the question, so it counts presses,
    // including those the viewer then cancels.
    pin: async () => {
      close();
      trackEvent(SharedAmpEvent.PinDirectQuibMessage, {});
      const question = { title: 'Replace last pinned message?', confirm: 'Continue' };
      if (!pinnedMessages?.length || (await askToConfirm(question)))
        await pinMessage({ conversationId, message });
    },
    unpin: () => {
      close();
      trackEvent(SharedAmpEvent.UnpinDirectQuibMessage, {});
      void unpinMessage({ conversationId, message });
    },
    // Declining leaves the overlay open with the message still in focus. Closing first would lose
    // that place.
    remove: async () => {
      if (!(await askToConfirm({ title: 'Delete message for everyone?', confirm: 'Yes' }))) return;
      close();
      await deleteMessage({ conversationId, messageId: message.messageId }).catch(showFailure);
    },
  };
};

export const DirectQuibContextMenu = (props: MenuProps) => {
  const { directQuib, conversation, chat } = props;
  const { copy, reply, pin, unpin, remove } = useMenuActions(props);
  const { canPin, canDelete } = messageRights(conversation, directQuib, chat.viewerZun);
  // One slot serves both directions, so a message offers either Pin or Unpin, and `canPin` governs
  // both.
  const pinning: ButtonGroupOption = directQuib.isPinned
    ? {
        label: 'Unpin',
        icon: ({ size, color }) => <InboxPinnedSlashIcon size={size} fill={color} />,
        onPress: unpin,
      }
    : {
        label: 'Pin',
        icon: ({ size, color }) => <InboxPinnedIconEmpty size={size} fill={color} />,
        onPress: pin,
      };
  // An action the viewer has no right to leaves `false` in its place, which keeps the order fixed.
  // The filter below removes these entries before the buttons are drawn.
  const options: (ButtonGroupOption | false)[] = [
    { label: 'Copy', icon: 'copy', onPress: copy },
    { label: 'Reply', icon: 'reply', onPress: reply },
    canPin && pinning,
    canDelete && {
      label: 'Delete',
      icon: 'trash',
      destructive: true,
      onPress: remove,
    },
  ];
  return <ButtonGroup size="sm" options={options.filter(option => option !== false)} />;
};
