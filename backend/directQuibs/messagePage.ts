import type { Page } from '@/api/operations/operation';
import { HttpError } from '../core/handler';

type Cursor = { limit?: number; page?: number; before?: string; after?: string };

const decode = (cursor: string): Cursor => {
  try {
    return { ...JSON.parse(Buffer.from(cursor, 'base64').toString()) };
  } catch {
    throw new HttpError(400, 'invalid_cursor');
  }
};

/** One page of `messages` (oldest first), newest first. Its cursor leads both ways. */
export const messagePage = <Message extends { id: string }>(
  messages: Message[],
  { cursor, limit = 15, messageId }: Page & { messageId?: string },
) => {
  const { before, after, page = 0 } = cursor ? decode(cursor) : {};
  const indexOf = (wanted: string) => messages.findIndex(({ id }) => id === wanted);
  const range = (): [number, number] => {
    // A position that isn't found has expired, and so has everything before it.
    if (before) return [indexOf(before) - limit, indexOf(before)];
    if (after) return [indexOf(after) + 1, indexOf(after) + 1 + limit];
    if (!messageId) return [messages.length - limit, messages.length];
    if (indexOf(messageId) < 0) throw new HttpError(404, 'not_found', 'No such message');
    const start = Math.max(0, indexOf(messageId) - Math.floor(limit / 2));
    return [start, start + limit];
  };
  const shown = messages.slice(...range().map(index => Math.max(0, index))).reverse();
  const next: Cursor = {
    limit,
    page: page + 1,
    before: shown.at(-1) === messages[0] ? undefined : shown.at(-1)?.id,
    after: shown[0] === messages.at(-1) ? undefined : shown[0]?.id,
  };
  const encoded = Buffer.from(JSON.stringify(next)).toString('base64');
  return { page: shown, next: next.before || next.after ? { cursor: encoded } : undefined };
};
