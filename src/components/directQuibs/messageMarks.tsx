/*
 * Draws the small marks beside a message: delivery checks and the time, in an inbox row or in a
 * bubble. Both hooks return an element or null, and the shared options decide the colour through
 * one helper each. The inbox time updates itself as time passes, while the time in a bubble is a
 * fixed clock time.
 */
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import type { ColorToken } from '@/components/theme/colors';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useTimeText } from '@/utilities/useTimeText';
import { DeliveredIcon, ReadIcon } from './icons';
import { clockTime, inboxTime } from './messageTimes';

type MarkOptions = {
  /** The viewer sent the message. */
  selfDirectQuib: boolean;
  /**
   * Missing or zero means no mark at all.
   */
  timestamp?: number;
  applyInboxStyles: boolean;
  /** The mark lies over an image or a video. */
  applyImageDirectQuibStyles?: boolean;
};

type CheckmarkOptions = MarkOptions & {
  /**
   * When absent it counts as 0, so the message shows as delivered but not read.
   */
  conversationOtherPartyLastReadTime?: number;
  /** The backend hasn't confirmed the message yet. */
  isOptimistic?: boolean;
};

type TimestampOptions = MarkOptions & { hasUnread?: boolean; muted?: boolean };

/**
 * Lying over media wins over the inbox style, since the mark must stay legible on a picture.
 */
const checkmarkColor = (options: MarkOptions): ColorToken => {
  if (options.applyImageDirectQuibStyles) return 'textLight';
  return options.applyInboxStyles ? 'textFaint' : 'textSelfDirectQuibTimestamp';
};

/** One check mark for a delivered message of the viewer's, and two once it has been read. */
export const useV3DirectQuibCheckmarks = (options: CheckmarkOptions) => {
  const { colors } = useTheme();
  const { selfDirectQuib, timestamp, isOptimistic, conversationOtherPartyLastReadTime = 0 } = options;
  if (!timestamp || !selfDirectQuib || isOptimistic) return null;
  const fill = colors[checkmarkColor(options)];
  // Equal times count as read: a message at 1000 is read when the other party last read at 1000,
  // but not at 999.
  const isRead = conversationOtherPartyLastReadTime >= timestamp;
  return (
    <View role="img" aria-label={isRead ? 'Read' : 'Delivered'} style={isRead && styles.spaced}>
      {isRead ? <ReadIcon fill={fill} /> : <DeliveredIcon fill={fill} />}
    </View>
  );
};

/**
 * The first match wins: over media, then unread and not muted, then the viewer's own bubble. The
 * viewer's own message in the inbox gets the ordinary colour.
 */
const timestampColor = (options: TimestampOptions): ColorToken => {
  if (options.applyImageDirectQuibStyles) return 'textLight';
  if (options.hasUnread && !options.muted) return 'textAction';
  return options.selfDirectQuib && !options.applyInboxStyles
    ? 'textSelfDirectQuibTimestamp'
    : 'textDirectQuibTimestamp';
};

/**
 * A component of its own because useTimeText is a hook, and the caller returns early or takes
 * another branch in some renders.
 */
const InboxTime = ({
  timestamp,
  isEmphasized,
  color,
}: {
  timestamp: number;
  isEmphasized: boolean;
  color: string;
}) => {
  const text = useTimeText(() => inboxTime(timestamp));
  return (
    <Text2 size="sm" weight={isEmphasized ? 'medium' : 'regular'} style={{ color }}>
      {text}
    </Text2>
  );
};

export const useV3DirectQuibFormattedTimestamp = (options: TimestampOptions) => {
  const { colors } = useTheme();
  const { timestamp, applyInboxStyles, hasUnread, muted } = options;
  // Must stay below useTheme, so that the hook runs on every render.
  if (!timestamp) return null;
  const color = colors[timestampColor(options)];
  return applyInboxStyles ? (
    <InboxTime timestamp={timestamp} isEmphasized={!!hasUnread && !muted} color={color} />
  ) : (
    <Text2 size="xs" style={[styles.spaced, { color }]}>
      {clockTime(timestamp)}
    </Text2>
  );
};

const styles = StyleSheet.create({ spaced: { marginLeft: 2 } });
