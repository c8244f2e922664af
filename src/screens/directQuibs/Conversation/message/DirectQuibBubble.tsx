/*
 * Draws one message as a bubble: sender name, embed, text or deletion notice, and an
 * announcement's button, with a flash behind them while the message is highlighted.
 * `bubbleContent` picks the embed and tells whether the media stands alone; the metadata then sits
 * on the media, otherwise in the corner of the text. The presence of `onFocus` separates the
 * bubble in the list from the overlay's copy, whose text has no metadata and whose quoted reply
 * can't be pressed. The progress of a flash is kept outside the components, so it survives a
 * change of cell.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { DirectQuibGroupInviteEmbeds } from '@/components/directQuibs/message/DirectQuibGroupInviteEmbeds';
import { DirectQuibReplyTo } from '@/components/directQuibs/message/DirectQuibReplyTo';
import { Octicons } from '@/components/glyphs/glyphSets';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { useLinkifyText } from '@/components/quibs/text/useLinkifyText';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { directQuibFontSize } from '@/components/theme/typeScale';
import { Box } from '@/platform/Box';
import { clipped } from '@/platform/clipped';
import { useIsAdmin } from '@/state/useIsAdmin';
import { resolveUsernameShort } from '@/utilities/userNames';
import type { MessageRow } from '../list/messageRows';
import { announcementOf, bubbleContent, mentionsOf } from './bubbleContent';
import {
  DirectQuibImageEmbed,
  DirectQuibQuibEmbeds,
  DirectQuibRichAnnouncementCTA,
  DirectQuibURLEmbeds,
  DirectQuibVideoEmbed,
} from './embeds';
import { MessageMetadata, MetadataSpace } from './MessageMetadata';
import type { Chat } from './useChat';

/**
 * In milliseconds. The conversation content also derives from it when to clear the highlight, so a
 * longer flash stays in step with that timer.
 */
export const highlightDuration = 1200;

/**
 * Opacity peaks at 900 ms and fades over the last 300. It starts and ends at 0, the resting
 * opacity in `styles.flash`, so nothing jumps at either end.
 */
const flash = {
  animationName: { '0%': { opacity: 0 }, '75%': { opacity: 1 }, '100%': { opacity: 0 } },
  animationDuration: highlightDuration,
};

/**
 * Component state would be lost when the row changes cells. One record is enough, because the
 * history holds a single highlighted message at a time.
 */
let lastFlash = { key: '', startedAt: 0 };

/** How far a flash has got. After a jump, the list may move its row to another cell while it runs. */
const elapsedOf = (key: string) => {
  const now = Date.now();
  // A key seen again within 2400 ms continues its flash: a cell that mounts 500 ms after the start
  // gets 500. After that, the same key counts as a new flash.
  if (key !== lastFlash.key || now - lastFlash.startedAt > 2 * highlightDuration)
    lastFlash = { key, startedAt: now };
  return now - lastFlash.startedAt;
};

const Flash = ({ highlightKey }: { highlightKey: string }) => {
  const { colors } = useTheme();
  // Read once per mount. A value that changed with each render would keep shifting the delay of
  // the running animation.
  const [elapsed] = useState(() => elapsedOf(highlightKey));
  // A negative delay starts the animation part of the way in: with 500 elapsed, it resumes at 500
  // of 1200 ms. Past 1200 it is already over, and the view stays at opacity 0.
  const resumed = { ...flash, animationDelay: -elapsed };
  return (
    <Animated.View style={[styles.flash, { backgroundColor: colors.bgDirectQuibsImagePreview }, resumed]} />
  );
};

type EmbedProps = { message: DirectQuibMessage; isOwn: boolean; isInOverlay: boolean; metadata: ReactNode };

/**
 * The kind of embed and its data are looked up separately, so each case checks that its data is
 * there. Only image and video take the metadata, as they are the ones it can be laid over.
 */
const Embed = ({ message, isOwn, isInOverlay, metadata }: EmbedProps) => {
  const { embed, image } = bubbleContent(message);
  const { videos, quibs, groupInvites, urls } = message.metadata ?? {};
  // Further videos in the metadata aren't drawn.
  const video = videos?.[0];
  switch (embed) {
    case 'image':
      return (
        image && <DirectQuibImageEmbed image={image} shouldCapMaxHeight={isInOverlay} metadata={metadata} />
      );
    case 'video':
      // The key stops the playback when the row is recycled.
      return video && <DirectQuibVideoEmbed key={message.messageId} video={video} metadata={metadata} />;
    case 'quib':
      return quibs && <DirectQuibQuibEmbeds quibEmbeds={quibs} isOwn={isOwn} />;
    case 'url':
      return urls && <DirectQuibURLEmbeds urlEmbeds={urls} isOwn={isOwn} />;
    case 'group-invite':
      return (
        <Box style={styles.invites}>
          {groupInvites && <DirectQuibGroupInviteEmbeds groupInviteEmbeds={groupInvites} slim />}
        </Box>
      );
    case undefined:
      return null;
    default:
      // Fails type checking when a new kind of embed has no case above.
      return embed satisfies never;
  }
};

const DeletedText = ({ text, isOwn }: { text: string; isOwn: boolean }) => {
  const { colors } = useTheme();
  const color = isOwn ? colors.textSelfDirectQuibDeleted : colors.textFaint;
  return (
    <Box style={[styles.words, styles.deleted]}>
      <Octicons name="circle-slash" size={16} color={color} />
      <Text2 size="lg" style={[styles.text, styles.italic, { color }]}>
        {text}
      </Text2>
    </Box>
  );
};

/**
 * Lets assistive technology open the overlay from the text, through `onFocus`.
 */
const menuActions = [{ name: 'longpress', label: 'Show options' }];

type TextProps = Pick<MessageRow, 'message' | 'isRead'> & {
  chat: Chat;
  /** Opens the overlay. Absent in the overlay's own copy. */
  onFocus?: () => void;
};

/** Text that may run from right to left ends on the left, so it can't keep the metadata's corner free. */
const rightToLeft = /[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/;

const MessageText = ({ message, isRead, chat, text, onFocus }: TextProps & { text: string }) => {
  const { colors } = useTheme();
  const { inReplyTo } = message;
  const isOwn = message.senderZun === chat.viewerZun;
  const title = announcementOf(message)?.title;
  // `useIsAdmin` is a hook although it is called inside the options, so this call must stay
  // unconditional.
  const { linkifiedText } = useLinkifyText({
    text,
    ...mentionsOf(message),
    options: {
      skipURLTruncates: true,
      treatImageUrlsAsLinks: !useIsAdmin(),
      applyInvertedLinkStyles: [styles.link, { color: colors.textDirectQuibLink }],
    },
  });
  // `MetadataSpace` flows with the text and keeps room at its end, while `MessageMetadata` is
  // drawn in the bottom right corner. Both depend on `onFocus` and get the same message and owner,
  // so the room and what fills it go together. One right-to-left character anywhere in the text is
  // enough to add the line break.
  return (
    <Box style={styles.words}>
      {inReplyTo?.senderContext && (
        <Box style={styles.reply}>
          <DirectQuibReplyTo
            directQuibMessageId={inReplyTo.messageId}
            directQuibMessage={inReplyTo.message}
            directQuibMetadata={inReplyTo.metadata}
            directQuibTimestamp={inReplyTo.serverTimestamp}
            directQuibSender={inReplyTo.senderContext}
            currentUserZun={chat.viewerZun}
            renderingInSelfDirectQuib={isOwn}
            onPress={onFocus && chat.scrollToReply}
          />
        </Box>
      )}
      <Text2 size="lg" style={styles.text} accessibilityActions={menuActions} onAccessibilityAction={onFocus}>
        {!!title && <Text2 weight="semibold">{`${title}\n\n`}</Text2>}
        {linkifiedText}
        {onFocus && rightToLeft.test(text) && '\n'}
        {onFocus && <MetadataSpace message={message} isOwn={isOwn} />}
      </Text2>
      {onFocus && <MessageMetadata message={message} isOwn={isOwn} isRead={isRead} style={styles.onText} />}
    </Box>
  );
};

export const DirectQuibBubble = ({
  message,
  isRead,
  shouldCollapseAbove,
  highlightKey,
  chat,
  onFocus,
}: TextProps & Pick<MessageRow, 'shouldCollapseAbove' | 'highlightKey'>) => {
  const { colors } = useTheme();
  const { text, embed, isMediaOnly } = bubbleContent(message);
  const announcement = announcementOf(message);
  const isOwn = message.senderZun === chat.viewerZun;
  // In a group, the name stands only above the first message of a run, and the viewer's own
  // messages have none.
  const showsName = chat.isGroup && !isOwn && !shouldCollapseAbove;
  // False unless the media stands alone. `MessageText`, which draws the metadata otherwise, is
  // left out in exactly that case, so the metadata never appears twice.
  const onMedia = isMediaOnly && (
    <MessageMetadata message={message} isOwn={isOwn} isRead={isRead} isOnMedia style={styles.onMedia} />
  );

  // The flash comes first so that the name and the content paint over it. Its key remounts it for
  // each new highlight, which makes it read its elapsed time again.
  return (
    <Box style={[styles.frame, { backgroundColor: isOwn ? colors.bgSelfDirectQuib : colors.bgDirectQuib }]}>
      {!!highlightKey && <Flash key={highlightKey} highlightKey={highlightKey} />}
      {showsName && (
        <Text2
          size="sm"
          weight="semibold"
          numberOfLines={1}
          style={[
            styles.name,
            embed ? styles.aboveEmbed : styles.aboveText,
            { color: colors.textDirectQuibUsername },
          ]}
        >
          {resolveUsernameShort(message.senderContext)}
        </Text2>
      )}
      {embed && (
        <RowBoundary rowKey={message.messageId}>
          <Embed message={message} isOwn={isOwn} isInOverlay={!onFocus} metadata={onMedia} />
        </RowBoundary>
      )}
      {message.isDeleted ? (
        <DeletedText text={text} isOwn={isOwn} />
      ) : (
        !isMediaOnly && (
          <MessageText message={message} isRead={isRead} chat={chat} onFocus={onFocus} text={text} />
        )
      )}
      {announcement && !message.isDeleted && <DirectQuibRichAnnouncementCTA payload={announcement} />}
    </Box>
  );
};

/**
 * `aboveText` is negative because `words` already brings 7 of padding at the top, whereas an embed
 * has no such padding and needs a gap. `reply` has negative side margins to reach into the
 * horizontal padding of `words`.
 */
const styles = StyleSheet.create({
  frame: { borderRadius: 8, ...clipped },
  flash: { position: 'absolute', inset: 0, opacity: 0 },
  name: { paddingTop: 6, paddingHorizontal: 10 },
  aboveEmbed: { marginBottom: sizes.s2 },
  aboveText: { marginBottom: -sizes.s1 },
  invites: { paddingHorizontal: sizes.s1 },
  words: { paddingVertical: 7, paddingHorizontal: 10 },
  reply: { marginTop: 2, marginBottom: sizes.s1, marginHorizontal: -sizes.s1 },
  text: { flexShrink: 1, fontSize: directQuibFontSize },
  link: { textDecorationLine: 'underline' },
  deleted: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  italic: { fontStyle: 'italic' },
  onText: { right: sizes.s2, bottom: 5 },
  onMedia: { right: sizes.s2, bottom: sizes.s2 },
});
