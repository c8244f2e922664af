import { replaceEqualDeep } from '@tanstack/react-query';
import dayjs from 'dayjs';
import type { Messages } from '@/api/directQuibs/messagePages';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';

/** Everything that one row depends on, so that the others needn't render when it changes. */
export type MessageRow = {
  message: DirectQuibMessage;
  startsDay: boolean;
  shouldCollapseAbove: boolean;
  shouldCollapseBelow: boolean;
  /** The message is the viewer's, and the other party has read it. */
  isRead: boolean;
  /** The "New messages" line follows it. */
  hasMarker: boolean;
  isEntering: boolean;
  /** Set while the row flashes; a new value flashes it again. */
  highlightKey?: string;
};

const groupingWindow = 180_000;
const recentWindow = 60_000;

const days = new WeakMap<DirectQuibMessage, number>();

/** Remembered, because every change of a long list asks again for each message. */
const dayOf = (message: DirectQuibMessage) => {
  const day = days.get(message) ?? new Date(message.serverTimestamp).setHours(0, 0, 0, 0);
  days.set(message, day);
  return day;
};

export const v3DirectQuibsAreInSameGroup = (previous?: DirectQuibMessage, current?: DirectQuibMessage) => {
  if (previous?.type !== 'text' || current?.type !== 'text') return false;
  const gap = current.serverTimestamp - previous.serverTimestamp;
  return (
    previous.senderZun === current.senderZun &&
    gap >= 0 &&
    gap < groupingWindow &&
    dayOf(previous) === dayOf(current)
  );
};

export const dayLabel = (timestamp: number, now = Date.now()) => {
  const day = dayjs(timestamp).startOf('day');
  const daysAgo = dayjs(now).startOf('day').diff(day, 'day');
  if (daysAgo === 0) return 'Today';
  if (daysAgo === 1) return 'Yesterday';
  return day.format(daysAgo < 7 ? 'ddd, MMM D' : 'MMM D, YYYY');
};

/** The newest message's id, if it has only just arrived and hasn't been animated yet. */
export const enteringMessageId = ([newest]: Messages, animated: ReadonlySet<string>) =>
  newest && Date.now() - newest.serverTimestamp < recentWindow && !animated.has(newest.messageId)
    ? newest.messageId
    : undefined;

/** Leaves out the read flag, which moves with every arrival and isn't drawn. */
const drawnFields = ({ viewerContext, ...fields }: DirectQuibMessage) => ({
  ...fields,
  isOptimistic: !!viewerContext?.isOptimistic,
  ownReactions: viewerContext?.reactions ?? [],
});

const looksTheSame = (a: DirectQuibMessage, b: DirectQuibMessage) => {
  if (a === b) return true;
  const fields = drawnFields(a);
  return replaceEqualDeep(fields, drawnFields(b)) === fields;
};

/** What one list has drawn. */
export type DrawnRows = {
  byId: Map<string, { source: DirectQuibMessage; row: MessageRow }>;
  rows: MessageRow[];
};

export const nothingDrawn = (): DrawnRows => ({ byId: new Map(), rows: [] });

/** Keeps the previous row, or at least its message, where nothing that is drawn has changed. */
const shareRow = (drawn: DrawnRows, built: MessageRow) => {
  const source = built.message;
  const last = drawn.byId.get(source.messageId);
  let row = built;
  if (last && looksTheSame(last.source, source)) {
    const next = { ...built, message: last.row.message };
    const fields = Object.keys(next) as (keyof MessageRow)[];
    row = fields.every(field => next[field] === last.row[field]) ? last.row : next;
  }
  drawn.byId.set(source.messageId, { source, row });
  return row;
};

/** A new array would make the list measure every row again. */
const shareRows = (drawn: DrawnRows, rows: MessageRow[]) => {
  if (rows.length !== drawn.rows.length || rows.some((row, index) => row !== drawn.rows[index]))
    drawn.rows = rows;
  return drawn.rows;
};

type RowInputs = {
  drawn: DrawnRows;
  /** Newest first. */
  messages: Messages;
  hasOlderMessages: boolean;
  viewerZun: number;
  otherPartyLastReadTime?: number;
  markerId?: string;
  enteringId?: string;
  highlightedId?: string;
  highlightKey?: string;
};

/**
 * The rows, oldest first. While older pages remain, the oldest message is held back: its day label and sender name
 * depend on a neighbour that isn't loaded, and losing them later would move everything below.
 */
export const buildRows = ({ messages, hasOlderMessages, otherPartyLastReadTime = 0, ...inputs }: RowInputs) =>
  shareRows(
    inputs.drawn,
    (hasOlderMessages && messages.length > 1 ? messages.slice(0, -1) : messages)
      .map((message, index) => {
        const { messageId, senderZun, serverTimestamp } = message;
        const older = messages[index + 1];
        return shareRow(inputs.drawn, {
          message,
          startsDay: !older || dayOf(older) !== dayOf(message),
          shouldCollapseAbove: v3DirectQuibsAreInSameGroup(older, message),
          shouldCollapseBelow: v3DirectQuibsAreInSameGroup(message, messages[index - 1]),
          isRead: senderZun === inputs.viewerZun && otherPartyLastReadTime >= serverTimestamp,
          hasMarker: messageId === inputs.markerId,
          isEntering: messageId === inputs.enteringId,
          highlightKey: messageId === inputs.highlightedId ? inputs.highlightKey : undefined,
        });
      })
      .reverse(),
  );

export const indexOfMessage = (rows: MessageRow[], messageId: string | undefined) =>
  messageId === undefined ? -1 : rows.findIndex(row => row.message.messageId === messageId);
