/*
 * Draws a band with a pinned message's sender and a preview of its text. Pressing the band hands
 * the message's id to the parent, which decides how to get there. If the viewer may unpin, a
 * separate button does so through the API hook. No state is kept here: the parent chooses the
 * message and whether the band is rendered.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUnpinDirectQuibMessage } from '@/api/directQuibs/pins';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { Press } from '@/components/buttons/Press';
import { InboxPinnedIcon, InboxPinnedSlashIcon } from '@/components/directQuibs/icons';
import { previewText } from '@/components/directQuibs/previewText';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { resolveUsernameShort } from '@/utilities/userNames';

type Props = {
  currentUserZun: number;
  message: DirectQuibMessage;
  /**
   * Swaps the plain pin icon inside the row for a button beside it, so just one of the two is
   * visible.
   */
  canUnpin: boolean;
  onPinnedMessagePress: (target: { messageId: string }) => void;
};

/** Lies over the list, so that no message moves when it comes or goes. */
export const ConversationPinnedMessages = ({
  currentUserZun,
  message,
  canUnpin,
  onPinnedMessagePress,
}: Props) => {
  const { conversationId, messageId, senderZun, senderContext } = message;
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const unpinMessage = useUnpinDirectQuibMessage();
  // The viewer's own message reads "You". For others an empty display name counts as missing,
  // because `||` moves on to the short username.
  const sender =
    senderZun === currentUserZun ? 'You' : senderContext.displayName || resolveUsernameShort(senderContext);

  const unpin = () => {
    // Tracked before the request starts, so the event counts presses and not successful unpins.
    trackEvent(SharedAmpEvent.UnpinDirectQuibMessageFromHeader, {});
    void unpinMessage({ conversationId, message });
  };

  // The unpin button is a sibling of the row's `Press` and not its child, which keeps unpinning
  // apart from jumping to the message.
  return (
    <View style={[styles.band, atoms.borderB, { backgroundColor: colors.bgAppEnd }]}>
      <Press
        withHaptic
        style={styles.row}
        pressedStyle={atoms.opacity75}
        onPress={() => onPinnedMessagePress({ messageId })}
      >
        <View
          role="img"
          aria-label="Pinned message"
          style={[styles.bar, { backgroundColor: colors.swipeThumb }]}
        />
        <View style={styles.words}>
          <Text2
            size="xs"
            weight="semibold"
            numberOfLines={1}
            style={{ color: colors.textDirectQuibUsername }}
          >
            {sender}
          </Text2>
          <Text2 size="sm" numberOfLines={2}>
            {previewText(message.message, message.metadata)}
          </Text2>
        </View>
        {!canUnpin && <InboxPinnedIcon />}
      </Press>
      {canUnpin && (
        <Press accessibilityLabel="Unpin message" style={styles.unpin} onPress={unpin}>
          <InboxPinnedSlashIcon size={18} />
        </Press>
      )}
    </View>
  );
};

/**
 * `words` takes the width left over, and the bar stretches to the row's height, whether the
 * preview fills one line or two.
 */
const styles = StyleSheet.create({
  band: { position: 'absolute', top: 0, left: 0, right: 0, flexDirection: 'row', alignItems: 'center' },
  row: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    minHeight: 44,
    paddingHorizontal: sizes.s5,
    paddingVertical: sizes.s2,
  },
  bar: { alignSelf: 'stretch', width: 4, borderRadius: 4 },
  words: { flex: 1, gap: 2 },
  unpin: { width: 44, height: 44, marginRight: sizes.s1, alignItems: 'center', justifyContent: 'center' },
});
