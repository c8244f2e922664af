import { useRef } from 'react';
import { type HostInstance, StyleSheet, useWindowDimensions, View } from 'react-native';
import Animated, { useSharedValue } from 'react-native-reanimated';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { Press } from '@/components/buttons/Press';
import { DirectQuibAvatar } from '@/components/directQuibs/message/DirectQuibAvatar';
import { totalReactions } from '@/components/directQuibs/reactions/reactorList';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';
import { resolveUsernameShort } from '@/utilities/userNames';
import type { MessageRow } from '../list/messageRows';
import { announcementOf, determineEmbedRenders } from './bubbleContent';
import { DirectQuibBubble } from './DirectQuibBubble';
import { DirectQuibMessageGesturesHandler, SwipeToReplyDirectQuibWrapper } from './gestures';
import type { Chat } from './useChat';

const avatarColumn = 32;

const entrance = {
  animationName: { from: { opacity: 0, transform: [{ translateY: sizes.s3 }] } },
  animationDuration: 200,
  animationTimingFunction: 'ease-out',
} as const;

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

const DirectQuibReactions = ({ message, onPress }: { message: DirectQuibMessage; onPress: () => void }) => {
  const { colors, styles: atoms } = useTheme();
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

/** A bubble in the list, with its sender's avatar, its reactions and its gestures. */
export const PlaintextDirectQuib = ({ row, chat }: { row: MessageRow; chat: Chat }) => {
  const { message, shouldCollapseBelow } = row;
  const { width: windowWidth } = useWindowDimensions();
  const frame = useRef<HostInstance>(null);
  const bubbleWidth = useSharedValue(0);
  const isOwn = message.senderZun === chat.viewerZun;
  const isIndented = chat.isGroup && !isOwn;
  const isInert = message.isDeleted || message.type !== 'text' || !!announcementOf(message);
  const side = isOwn
    ? ({ alignItems: 'flex-end', marginLeft: windowWidth / 6 } as const)
    : ({
        alignItems: 'flex-start',
        marginRight: windowWidth / 6,
        marginLeft: isIndented ? avatarColumn : 0,
      } as const);

  const focus = () => {
    if (!isInert)
      frame.current?.measureInWindow((_, y, width, height) => chat.focus(row, { y, width, height }));
  };

  return (
    <Animated.View style={[shouldCollapseBelow ? styles.grouped : styles.last, row.isEntering && entrance]}>
      <SwipeToReplyDirectQuibWrapper
        disabled={isInert}
        bubbleWidth={isOwn ? undefined : bubbleWidth}
        onSwipeCallback={() => chat.reply(message)}
      >
        <View style={side}>
          {isIndented && !shouldCollapseBelow && <SenderAvatar message={message} />}
          <DirectQuibMessageGesturesHandler
            ref={frame}
            style={determineEmbedRenders(message) ? styles.wide : styles.fitted}
            disabled={isInert}
            onFocus={focus}
            onWidth={width => bubbleWidth.set(width)}
          >
            <DirectQuibBubble row={row} chat={chat} onFocus={focus} />
          </DirectQuibMessageGesturesHandler>
        </View>
      </SwipeToReplyDirectQuibWrapper>
      {!message.isDeleted && totalReactions(message.reactions) > 0 && (
        <View style={side}>
          <DirectQuibReactions message={message} onPress={() => chat.showReactors(message)} />
        </View>
      )}
    </Animated.View>
  );
};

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
