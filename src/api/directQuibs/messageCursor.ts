import type { PagedResponse } from '@/api/cache/pages';
import { isPlainRecord } from '@/utilities/records';

/** On the wire, the base64 of this as JSON. The values are the backend's and are only ever copied. */
type DirectQuibMessageCursor = { limit?: unknown; page?: unknown; before?: unknown; after?: unknown };

const decode = (cursor: string): DirectQuibMessageCursor => {
  try {
    const binary = atob(cursor.padEnd(Math.ceil(cursor.length / 4) * 4, '='));
    const decoded: unknown = JSON.parse(
      new TextDecoder().decode(Uint8Array.from(binary, byte => byte.charCodeAt(0))),
    );
    return isPlainRecord(decoded) ? decoded : {};
  } catch {
    return {};
  }
};

const encode = (cursor: DirectQuibMessageCursor) =>
  btoa(String.fromCharCode(...new TextEncoder().encode(JSON.stringify(cursor)))).replaceAll('=', '');

/** A page's one cursor describes both directions. One that can't be decoded ends the list. */
const cursorTowards =
  (direction: 'before' | 'after') =>
  ({ next }: PagedResponse) => {
    const { limit, page, [direction]: position } = decode(next?.cursor ?? '');
    return position ? encode({ limit, page, [direction]: position }) : undefined;
  };

export const olderCursor = cursorTowards('before');
export const newerCursor = cursorTowards('after');
