/*
 * Places a message's bubble in the list: own messages on the right, others on the left, with room
 * for an avatar in groups. A swipe replies, and focusing measures the bubble and passes its frame
 * to the chat. Both gesture wrappers and the bubble share one set of callbacks, which read the
 * newest row and chat when they are called. Reactions sit below, outside the gestures.
 */
import { useRef, useState } from 'react';
import { type HostInstance, StyleSheet, useWindowDimensions } from 'react-native';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { Press } from '@/components/buttons/Press';
import { DirectQuibAvatar } from '@/components/directQuibs/message/DirectQuibAvatar';
import { totalReactions } from '@/components/directQuibs/reactions/reactorList';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { EnteringView } from '@/platform/EnteringView';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useLatest } from '@/utilities/hooks';
import { resolveUsernameShort } from '@/utilities/userNames';
import type { MessageRow } from '../list/messageRows';
import { announcementOf, determineEmbedRenders } from './bubbleContent';
import { DirectQuibBubble } from './DirectQuibBubble';
import { DirectQuibMessageGesturesHandler, SwipeToReplyDirectQuibWrapper } from './gestures';
import type { Chat } from './useChat';

/**
 * The bubble's indent and the avatar's offset both depend on it: at 2 - 32 = -30 the avatar lies
 * in the margin, 2 from the column's edge.
 */
const avatarColumn = 32;

const SenderAvatar = ({ message: { senderContext: sender } }: { message: DirectQuibMessage }) => {
  const navigate = useNavigate();
  return (
    <Press
      accessibilityLabel={resolveUsernameShort(sender)}
      hitSlop={{ top: 10, right: 10, bottom: 10, left: 10 }}
      style={styles.avatar}
      onPress={() => navigate('User', { zun: sender.zun, username: sender.username })}
    >
      <DirectQuibAvatar user={sender} />
    </Press>
  );
};

/**
 * Shows the first three emoji at most, but takes the total from the whole list, so the number may
 * include reactions that aren't shown.
 */
const DirectQuibReactions = ({ message, onPress }: { message: DirectQuibMessage; onPress: () => void }) => {
  const { colors, atoms } = useTheme();
  const total = totalReactions(message.reactions);
  const shown = message.reactions
    .slice(0, 3)
    .map(({ reaction }) => reaction)
    .join(' ');
  return (
    <Press
      accessibilityLabel={`Reactions: ${shown} ${total}`}
      hitSlop={{ ...hitSlop, top: 6 }}
      style={[styles.reactions, atoms.border, { backgroundColor: colors.bgDirectQuib }]}
      onPress={onPress}
    >
      <Text2 size="xs" numberOfLines={1} style={styles.emojis}>
        {shown}
      </Text2>
      <Text2 size="xs" weight="bold" color="muted">
        {total}
      </Text2>
    </Press>
  );
};

/** Stable, because new callbacks would set up the row's three gestures again and re-render its bubble. */
const useRowActions = (inputs: { row: MessageRow; chat: Chat; isOwn: boolean; isInert: boolean }) => {
  const frame = useRef<HostInstance>(null);
  // The actions below are created once, so they must read their inputs through this ref. Values
  // captured directly would stay those of the first render.
  const latest = useLatest(inputs);
  const [actions] = useState(() => ({
    focus: () => {
      // Tested here as well as in the gesture wrapper, because the bubble gets this callback too.
      // Row and chat are read before the measurement, whose result arrives later, so the frame
      // goes with the row that was focused. Without a mounted view nothing happens.
      const { row, chat, isInert } = latest.current;
      if (!isInert)
        frame.current?.measureInWindow((_, y, width, height) => chat.focus(row, { y, width, height }));
    },
    reply: () => latest.current.chat.reply(latest.current.row.message),
    // An own bubble reports no width, which leaves the swipe threshold at a third of the window.
    // Another's bubble is measured, and its width can lower that threshold.
    measureBubble: (report: (width?: number) => void) => {
      if (latest.current.isOwn) report();
      else frame.current?.measureInWindow((_x, _y, width) => report(width));
    },
  }));
  return { ...actions, frame };
};

/** A bubble in the list, with its sender's avatar, its reactions and its gestures. */
export const PlaintextDirectQuib = ({ row, chat }: { row: MessageRow; chat: Chat }) => {
  const { message, shouldCollapseBelow } = row;
  const { width: windowWidth } = useWindowDimensions();
  const isOwn = message.senderZun === chat.viewerZun;
  const isIndented = chat.isGroup && !isOwn;
  // Deleted messages, types other than text and announcements can't be focused or swiped to reply.
  const isInert = message.isDeleted || message.type !== 'text' || !!announcementOf(message);
  const { frame, focus, reply, measureBubble } = useRowActions({ row, chat, isOwn, isInert });
  // The far side keeps a sixth of the window free, 65 of 390. Both the bubble and its reactions
  // use this style, so they line up.
  const side = isOwn
    ? ({ alignItems: 'flex-end', marginLeft: windowWidth / 6 } as const)
    : ({
        alignItems: 'flex-start',
        marginRight: windowWidth / 6,
        marginLeft: isIndented ? avatarColumn : 0,
      } as const);

  // Within a run of messages, the avatar appears beside the one that doesn't collapse into the
  // next. A bubble with an embed takes the full width, while one without fits its text. The
  // reactions stay outside the swipe wrapper, so they don't move with the bubble, and a deleted
  // message hides them even if some remain.
  return (
    <EnteringView isEntering={row.isEntering} style={shouldCollapseBelow ? styles.grouped : styles.last}>
      <SwipeToReplyDirectQuibWrapper disabled={isInert} measureBubble={measureBubble} onSwipeCallback={reply}>
        <Box style={side}>
          {isIndented && !shouldCollapseBelow && <SenderAvatar message={message} />}
          <DirectQuibMessageGesturesHandler
            ref={frame}
            style={determineEmbedRenders(message) ? styles.wide : styles.fitted}
            disabled={isInert}
            onFocus={focus}
          >
            <DirectQuibBubble
              message={message}
              isRead={row.isRead}
              shouldCollapseAbove={row.shouldCollapseAbove}
              highlightKey={row.highlightKey}
              chat={chat}
              onFocus={focus}
            />
          </DirectQuibMessageGesturesHandler>
        </Box>
      </SwipeToReplyDirectQuibWrapper>
      {!message.isDeleted && totalReactions(message.reactions) > 0 && (
        <Box style={side}>
          <DirectQuibReactions message={message} onPress={() => chat.showReactors(message)} />
        </Box>
      )}
    </EnteringView>
  );
};

/**
 * The negative margin lets the reactions overlap the bubble's lower edge, and their press area is
 * given its own top value of 6 because the bubble is so close.
 */
const styles = StyleSheet.create({
  grouped: { paddingHorizontal: sizes.s2, paddingBottom: sizes.s1 },
  last: { paddingHorizontal: sizes.s2, paddingBottom: 10 },
  fitted: { minWidth: '25%', maxWidth: '100%' },
  wide: { width: '100%' },
  avatar: { position: 'absolute', left: 2 - avatarColumn, bottom: sizes.s1 },
  reactions: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s1,
    height: 24,
    maxWidth: '60%',
    marginTop: -5,
    marginHorizontal: sizes.s1,
    paddingHorizontal: sizes.s2,
    borderRadius: 12,
  },
  emojis: { flexShrink: 1 },
});
