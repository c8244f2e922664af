/*
 * Turns one row of the message list into a bubble, a system line or a "not supported" notice, with
 * a date above it or a new-messages marker below where the row asks for them.
 */
import { memo } from 'react';
import type { MessageRow } from '../list/messageRows';
import { PlaintextDirectQuib } from './PlaintextDirectQuib';
import {
  AnnouncementDirectQuib,
  NewMessagesMarker,
  NotSupportedDirectQuib,
  TimelineDateMarker,
} from './pills';
import { systemLine } from './systemLine';
import type { Chat } from './useChat';

const MessageContainer = ({ row, chat }: { row: MessageRow; chat: Chat }) => {
  const { message, startsDay, hasMarker } = row;
  const isBubble = message.type === 'text' || message.type === 'rich_announcement';
  const runs = isBubble ? undefined : systemLine(message, chat.viewerZun);
  // Undefined and empty differ here: undefined from systemLine gives the notice, while an empty
  // array hides the row, its markers included.
  if (runs?.length === 0) return null;
  const line = runs ? <AnnouncementDirectQuib runs={runs} /> : <NotSupportedDirectQuib />;
  return (
    <>
      {startsDay && <TimelineDateMarker messageServerTimestamp={message.serverTimestamp} />}
      {isBubble ? <PlaintextDirectQuib row={row} chat={chat} /> : line}
      {hasMarker && <NewMessagesMarker />}
    </>
  );
};

/** Memoized by hand: the list creates its rows' elements outside any compiled component. */
export const DirectQuibMessageContainer = memo(MessageContainer);
