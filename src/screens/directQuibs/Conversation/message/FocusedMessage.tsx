/*
 * Lays out the focused message in a column over the screen: quick reactions, an enlarged copy of
 * the bubble, then the context menu. The bubble's measured frame sets the column's top and the
 * copy's width, and the sender decides which side it hugs. Reactions are toggled in place, while
 * the full picker is reached through shared state and a global prompt.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { hasReacted } from '@/api/directQuibs/messagePages';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { Press } from '@/components/buttons/Press';
import { useToggleReaction } from '@/components/directQuibs/reactions/useToggleReaction';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useDirectQuibToTakeAction } from '@/state/directQuibs/DirectQuibToTakeAction';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { directQuibReactionPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import type { MessageRow } from '../list/messageRows';
import { DirectQuibBubble } from './DirectQuibBubble';
import { DirectQuibContextMenu } from './DirectQuibContextMenu';
import { type BubbleFrame, overlayTop } from './overlayRules';
import type { Chat } from './useChat';

/**
 * Used twice, as the spring's target and to limit the copy's width, so that changing it keeps the
 * enlarged copy inside the window.
 */
const enlargement = 1.1;

const QuickReactions = ({ message }: { message: DirectQuibMessage }) => {
  const { colors } = useTheme();
  const { recentReactions, setDirectQuibToTakeAction } = useDirectQuibToTakeAction();
  const { showGlobalPrompt } = useGlobalPrompts();
  const toggle = useToggleReaction();
  // The prompt gets just a key, so the message must already be in the shared state when the picker
  // opens.
  const openPicker = () => {
    setDirectQuibToTakeAction(message);
    showGlobalPrompt({ key: directQuibReactionPromptKey });
  };
  // A fragment, because the buttons must be direct children of the row that FocusedMessage lays
  // out.
  return (
    <>
      {recentReactions.map(emoji => {
        // Decides the label and the highlight. The press is the same either way, since toggle
        // takes the message and the emoji.
        const isGiven = hasReacted(message, emoji);
        return (
          <Press
            key={emoji}
            accessibilityLabel={isGiven ? `Remove ${emoji}` : `React with ${emoji}`}
            style={[styles.reaction, isGiven && { backgroundColor: colors.bgPillActive }]}
            onPress={() => toggle(message, emoji)}
          >
            <Text2 size="2xl">{emoji}</Text2>
          </Press>
        );
      })}
      <Press accessibilityLabel="More reactions" style={styles.reaction} onPress={openPicker}>
        <View style={[styles.more, { backgroundColor: colors.bgMuted }]}>
          <Octicons name="plus" size={18} />
        </View>
      </Press>
    </>
  );
};

type FocusedMessageProps = {
  row: MessageRow;
  chat: Chat;
  conversation: DirectQuibConversation;
  /**
   * The original bubble's place and size. Its width is read here, and the whole frame goes to
   * overlayTop.
   */
  frame: BubbleFrame;
};

/** The overlay's content: a copy of the bubble between the quick reactions and the menu. */
export const FocusedMessage = ({ row, chat, conversation, frame }: FocusedMessageProps) => {
  const { message } = row;
  const { dark, colors } = useTheme();
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const scale = useSharedValue(1);
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  // With this little damping the spring runs slightly past 1.1 before it settles. A transform
  // doesn't take part in layout, so the reactions and the menu stay still, and the copy's margins
  // leave it room to grow.
  useOnMount(() => scale.set(withSpring(enlargement, { damping: 10, stiffness: 200, mass: 1 })));

  // Shared by the reactions and the menu. The width below it turns a measured 200.3 into 202, and
  // its upper limit is divided by the enlargement because the scale multiplies it again.
  const surface = { backgroundColor: dark ? colors.bgMuted : colors.bgAppStart };
  // Rounded up: a fraction less would wrap the last word.
  const width = Math.min(Math.ceil(frame.width) + 1, (window.width - sizes.s16) / enlargement);
  // The padding already covers the top inset, so the spacer leaves it out: an overlayTop of 300
  // with an inset of 59 makes a spacer of 241.
  return (
    <View
      style={[
        styles.column,
        {
          alignItems: message.senderZun === chat.viewerZun ? 'flex-end' : 'flex-start',
          paddingTop: insets.top,
          paddingBottom: insets.bottom + sizes.s4,
        },
      ]}
    >
      <View style={[styles.spacer, { height: overlayTop(frame, window.height) - insets.top }]} />
      <View style={[styles.reactions, surface]}>
        <QuickReactions message={message} />
      </View>
      <Animated.View style={[styles.copy, { width }, scaled]}>
        <View style={styles.untouchable}>
          <DirectQuibBubble
            message={message}
            isRead={row.isRead}
            shouldCollapseAbove={row.shouldCollapseAbove}
            chat={chat}
          />
        </View>
      </Animated.View>
      <View style={[styles.menu, surface]}>
        <DirectQuibContextMenu directQuib={message} conversation={conversation} chat={chat} />
      </View>
    </View>
  );
};

/**
 * Shrinking is weighted by size: if a spacer of 200 and a copy of 300 must lose 100, the spacer
 * gives up nearly all of it. Once it is used up the copy is clipped, while the reactions and the
 * menu keep their height. Touches beside the children pass through the column.
 */
const styles = StyleSheet.create({
  column: { position: 'absolute', inset: 0, paddingHorizontal: sizes.s6, pointerEvents: 'box-none' },
  // Gives way first, so that the menu always fits on the screen.
  spacer: { flexShrink: 1000, pointerEvents: 'none' },
  reactions: { flexDirection: 'row', padding: sizes.s1, borderRadius: 26 },
  reaction: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  more: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  copy: {
    flexShrink: 1,
    maxHeight: 340,
    marginVertical: sizes.s6,
    marginHorizontal: sizes.s3,
    borderRadius: 8,
    overflow: 'hidden',
  },
  untouchable: { pointerEvents: 'none' },
  menu: { width: 220, borderRadius: 12, overflow: 'hidden' },
});
