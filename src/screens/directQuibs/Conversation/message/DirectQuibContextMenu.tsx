import { setStringAsync } from 'expo-clipboard';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePinDirectQuibMessage, useUnpinDirectQuibMessage } from '@/api/directQuibs/pins';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { Press } from '@/components/buttons/Press';
import { InboxPinnedIconEmpty, InboxPinnedSlashIcon } from '@/components/directQuibs/icons';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useDeleteDirectQuib } from '@/directQuibs/outbox/OutboxProvider';
import { askToConfirm } from '@/platform/askToConfirm';
import { useBlurOverlay } from '@/state/BlurOverlay';
import { messageRights } from './overlayRules';
import type { Chat } from './useChat';

type MenuRowProps = {
  label: string;
  icon: ReactNode;
  isFirst?: boolean;
  isDanger?: boolean;
  onPress: () => unknown;
};

const MenuRow = ({ label, icon, isFirst, isDanger, onPress }: MenuRowProps) => {
  const { colors, styles: atoms } = useTheme();
  return (
    <Press
      accessibilityLabel={label}
      style={[styles.row, !isFirst && atoms.borderT]}
      pressedStyle={{ backgroundColor: colors.bgHover }}
      onPress={onPress}
    >
      <Text2 size="lg" color={isDanger ? 'danger' : 'default'}>
        {label}
      </Text2>
      {icon}
    </Press>
  );
};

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
    remove: async () => {
      if (!(await askToConfirm({ title: 'Delete message for everyone?', confirm: 'Yes' }))) return;
      close();
      await deleteMessage({ conversationId, messageId: message.messageId }).catch(showFailure);
    },
  };
};

export const DirectQuibContextMenu = (props: MenuProps) => {
  const { directQuib, conversation, chat } = props;
  const { colors } = useTheme();
  const { copy, reply, pin, unpin, remove } = useMenuActions(props);
  const { canPin, canDelete } = messageRights(conversation, directQuib, chat.viewerZun);
  const pinIcon = { size: 18, fill: colors.textDefault };
  return (
    <>
      <MenuRow isFirst label="Copy" icon={<Octicons name="copy" size={18} />} onPress={copy} />
      <MenuRow label="Reply" icon={<Octicons name="reply" size={18} />} onPress={reply} />
      {canPin &&
        (directQuib.isPinned ? (
          <MenuRow label="Unpin" icon={<InboxPinnedSlashIcon {...pinIcon} />} onPress={unpin} />
        ) : (
          <MenuRow label="Pin" icon={<InboxPinnedIconEmpty {...pinIcon} />} onPress={pin} />
        ))}
      {canDelete && (
        <MenuRow
          isDanger
          label="Delete"
          icon={<Octicons name="trash" size={18} color={colors.textDanger} />}
          onPress={remove}
        />
      )}
    </>
  );
};

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
    paddingHorizontal: sizes.s4,
  },
});
