/*
 * Draws a message's pin, time and check marks in a row laid over the bubble, and supplies an
 * inline spacer that reserves room for them in the text. The row is positioned absolutely and
 * takes no space itself, so the spacer's estimated width must keep up with what the row shows.
 */
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { isOptimistic } from '@/api/directQuibs/messagePages';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import {
  useV3DirectQuibCheckmarks,
  useV3DirectQuibFormattedTimestamp,
} from '@/components/directQuibs/messageMarks';
import { clockTime } from '@/components/directQuibs/messageTimes';
import { Octicons } from '@/components/glyphs/glyphSets';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';

type OfMessage = { message: DirectQuibMessage; isOwn: boolean };

type MessageMetadataProps = OfMessage & { isRead: boolean; isOnMedia?: boolean; style: StyleProp<ViewStyle> };

/** The pin, the time and the check marks. */
export const MessageMetadata = ({
  message,
  isOwn,
  isRead,
  isOnMedia = false,
  style,
}: MessageMetadataProps) => {
  const { colors } = useTheme();
  const timestamp = message.serverTimestamp;
  // Given to both hooks, so that the time and the check marks are styled for the same background.
  const mark = {
    selfDirectQuib: isOwn,
    timestamp,
    applyInboxStyles: false,
    applyImageDirectQuibStyles: isOnMedia,
  };
  const time = useV3DirectQuibFormattedTimestamp(mark);
  // The hook takes a time, not a flag: a read message passes its own timestamp, an unread one
  // passes 0, which is earlier than any message.
  const checkmarks = useV3DirectQuibCheckmarks({
    ...mark,
    isOptimistic: isOptimistic(message),
    conversationOtherPartyLastReadTime: isRead ? timestamp : 0,
  });
  const onBubble = isOwn ? colors.textSelfDirectQuibTimestamp : colors.textDirectQuibTimestamp;
  return (
    <Box style={[styles.row, style]}>
      {message.isPinned && (
        <View role="img" aria-label="Pinned" style={styles.pin}>
          <Octicons name="pin" size={10} color={isOnMedia ? colors.textLight : onBubble} />
        </View>
      )}
      {time}
      {isOwn && <Box style={styles.checkmarks}>{checkmarks}</Box>}
    </Box>
  );
};

/**
 * Also the fixed width of the check marks' box. A pin needs 10 plus a margin of 6, so it fits as
 * well.
 */
const markWidth = 18;
const characterWidth = 7;

/** Goes after a text's last word, and keeps that corner free for the metadata. */
export const MetadataSpace = ({ message, isOwn }: OfMessage) => {
  const { fontScale } = useWindowDimensions();
  // An estimate, not a measurement: five characters at a font scale of 1.2 reserve 5 × 7 × 1.2 =
  // 42. An own, pinned message adds two marks, 36 more.
  const timeWidth = clockTime(message.serverTimestamp).length * characterWidth * fontScale;
  const marks = Number(isOwn) + Number(!!message.isPinned);
  return <View style={{ width: sizes.s2 + timeWidth + marks * markWidth, height: 1 }} />;
};

const styles = StyleSheet.create({
  row: { position: 'absolute', flexDirection: 'row', alignItems: 'center', pointerEvents: 'none' },
  pin: { marginRight: 6, transform: [{ rotate: '90deg' }] },
  // The same width before and after delivery, so that the time doesn't move.
  checkmarks: { width: markWidth, alignItems: 'flex-end' },
});
