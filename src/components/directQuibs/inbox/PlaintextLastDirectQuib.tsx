/*
 * Draws the text of an inbox row: a line with the name and time, then a line with the preview
 * sentence and the badges. The wording comes from previewSentence; the code here decides how it is
 * styled and what stands in when there is no sentence. The caller can skip the second line, which
 * removes the badges along with the message. The time and the badges share one test for
 * conversations that are unread without having an unread count, so they agree on it.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { InboxMutedIcon, InboxPinnedIcon } from '@/components/directQuibs/icons';
import {
  useV3DirectQuibCheckmarks,
  useV3DirectQuibFormattedTimestamp,
} from '@/components/directQuibs/messageMarks';
import { isVerifiedSender, VerifiedSenderBadge } from '@/components/directQuibs/VerifiedSenderBadge';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { resolveUsernameShort } from '@/utilities/userNames';
import { type PreviewSentence, previewSentence, unreadReactionOf } from './previewSentence';

type Props = { conversation: DirectQuibConversation; currentUserZun: number };

/**
 * True for an unread reaction or a manual mark, whatever unreadCount says. Callers combine it with
 * the count themselves.
 */
const isFlagged = (conversation: DirectQuibConversation) =>
  !!unreadReactionOf(conversation) || !!conversation.viewerContext?.manuallyMarkedUnread;

const Name = ({ conversation: { isGroup, name, viewerContext } }: Pick<Props, 'conversation'>) => {
  // Undefined for a group and also for a pair without a counterparty. Both then get the people
  // glyph and the conversation's name, or 'Group' when that name is missing or empty.
  const person = isGroup ? undefined : viewerContext?.counterParty;
  return (
    <View style={styles.name}>
      {!person && <Ionicons name="people" size={14} />}
      <Text2 weight="semibold" numberOfLines={1} style={styles.nameText}>
        {person ? resolveUsernameShort(person) : name || 'Group'}
      </Text2>
      {person && isVerifiedSender({ conversationCounterPartyZun: person.zun }) && <VerifiedSenderBadge />}
    </View>
  );
};

/**
 * The label is nested inside the outer text so that both wrap as one paragraph under the shared
 * two-line limit. With label 'ada', rest 'gm' and colon set it reads "ada: gm"; an empty label
 * leaves out the separator too.
 */
const MessageText = ({ label, rest, colon }: PreviewSentence) => (
  <Text2 color="muted" numberOfLines={2} style={styles.sentence}>
    {label ? (
      <Text2 color="muted" weight="medium" style={styles.sentenceLine}>
        {label + (colon ? ': ' : ' ')}
      </Text2>
    ) : null}
    {rest}
  </Text2>
);

/**
 * The label gives screen readers what the drawing leaves out: with 150 unread messages the badge
 * shows "99+" but is announced as "150 unread".
 */
const Badge = ({
  label,
  style,
  children,
}: PropsWithChildren<{ label: string; style?: StyleProp<ViewStyle> }>) => (
  <View role="img" aria-label={label} style={[styles.badge, style]}>
    {children}
  </View>
);

const Status = ({ conversation: { viewerContext, lastMessage, lastReadTime }, currentUserZun }: Props) => {
  // This hook has to run before the early return below, because React needs the same hooks in the
  // same order on each render, even when the checkmarks end up unused.
  const checkmarks = useV3DirectQuibCheckmarks({
    selfDirectQuib: lastMessage?.senderZun === currentUserZun,
    timestamp: lastMessage?.serverTimestamp,
    conversationOtherPartyLastReadTime: lastReadTime,
    isOptimistic: lastMessage?.viewerContext?.isOptimistic,
    applyInboxStyles: true,
  });
  const { pinned, muted } = viewerContext ?? {};
  // Pinned and muted icons take the place of the checkmarks; a conversation that is both shows the
  // two icons side by side.
  if (!pinned && !muted) return checkmarks;
  return (
    <>
      {pinned && (
        <Badge label="Pinned">
          <InboxPinnedIcon />
        </Badge>
      )}
      {muted && (
        <Badge label="Muted">
          <InboxMutedIcon />
        </Badge>
      )}
    </>
  );
};

/**
 * The dot stands for unread without a number. A manual mark with unreadCount 0 gives the dot; the
 * same mark with unreadCount 3 gives the status icons and a badge with 3. The mention badge is
 * independent of both. The cap starts at 99 itself: 98 is shown as 98, 99 already as "99+".
 */
const Badges = (props: Props) => {
  const { colors } = useTheme();
  const { muted, unreadCount = 0, unreadMentionsCount = 0 } = props.conversation.viewerContext ?? {};
  // The fill and the colour drawn on it switch together for muted conversations; changing one
  // alone would alter the contrast of the badge.
  const fill = { backgroundColor: muted ? colors.textPillTab : colors.bgActionPrimary };
  const color = muted ? colors.bgAppStart : colors.textLight;
  return (
    <View style={styles.badges}>
      {isFlagged(props.conversation) && unreadCount === 0 ? (
        <Badge label="Unread" style={[styles.dot, fill]} />
      ) : (
        <Status {...props} />
      )}
      {unreadMentionsCount > 0 && (
        <Badge label="Mentions you" style={[styles.mention, fill]}>
          <Octicons name="mention" size={11} color={color} />
        </Badge>
      )}
      {unreadCount > 0 && (
        <Badge label={`${unreadCount} unread`} style={[styles.count, unreadCount >= 99 && styles.pill, fill]}>
          <Text2 size="sm" style={{ color }}>
            {unreadCount >= 99 ? '99+' : unreadCount}
          </Text2>
        </Badge>
      )}
    </View>
  );
};

const Preview = (props: Props) => {
  // Undefined covers a conversation without a usable last message as well as a membership change
  // that names nobody; both read "No messages".
  const sentence = previewSentence(props.conversation, props.currentUserZun);
  return (
    <View style={styles.preview}>
      {sentence ? (
        <MessageText {...sentence} />
      ) : (
        <Text2 color="muted" numberOfLines={1} style={[styles.sentence, styles.italic]}>
          No messages
        </Text2>
      )}
      <Badges {...props} />
    </View>
  );
};

/** The text of an inbox row: name and time, then the last message and the badges. */
export const PlaintextLastDirectQuib = ({
  conversation,
  currentUserZun,
  skipLastMessagePreviewRender = false,
}: Props & { skipLastMessagePreviewRender?: boolean }) => {
  const { lastMessage, createdAt, viewerContext } = conversation;
  // Without a last message the time falls back to when the conversation was created, but not when
  // the preview is skipped: such a row then passes no timestamp at all. Skipping also forces the
  // muted look, whether or not the conversation is muted.
  const time = useV3DirectQuibFormattedTimestamp({
    selfDirectQuib: lastMessage?.senderZun === currentUserZun,
    timestamp: lastMessage?.serverTimestamp ?? (skipLastMessagePreviewRender ? undefined : createdAt),
    hasUnread: !!viewerContext?.unreadCount || isFlagged(conversation),
    muted: viewerContext?.muted || skipLastMessagePreviewRender,
    applyInboxStyles: true,
  });
  return (
    <>
      <View style={styles.nameLine}>
        <Name conversation={conversation} />
        {time}
      </View>
      {!skipLastMessagePreviewRender && (
        <Preview conversation={conversation} currentUserZun={currentUserZun} />
      )}
    </>
  );
};

/**
 * The badge radius of 11 is half the count badge's height of 22, so a short number sits in a
 * circle, and the pill padding widens it into a capsule for "99+". The dot and mention badges are
 * smaller than 22, so the same radius rounds them fully.
 */
const styles = StyleSheet.create({
  nameLine: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
  nameText: { flexShrink: 1, fontSize: 16, lineHeight: 22 },
  preview: { flexDirection: 'row', gap: sizes.s2, minHeight: 36 },
  sentence: { flex: 1, lineHeight: 18 },
  sentenceLine: { lineHeight: 18 },
  italic: { fontStyle: 'italic' },
  badges: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-end', gap: sizes.s2 },
  badge: { alignItems: 'center', justifyContent: 'center', borderRadius: 11 },
  dot: { width: 16, height: 16 },
  mention: { width: 20, height: 20 },
  count: { minWidth: 22, height: 22 },
  pill: { paddingHorizontal: 6.5 },
});
