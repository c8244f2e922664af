import { isPlainRecord } from '@/utilities/records';

/** In characters. The largest honest messages are transactions that deploy a contract. */
export const maxMessageSize = 1_000_000;

/** Counts as it goes: a browser's message may refer to one object so often that writing it out would never end. */
export const toText = (data: unknown) => {
  let size = 0;
  return JSON.stringify(data, (key, value) => {
    size += key.length + 1 + (typeof value === 'string' ? value.length : 0);
    // All the indexes of a byte array would be listed before the first is counted.
    if (size > maxMessageSize || ArrayBuffer.isView(value)) throw new RangeError();
    return value;
  });
};

/** What is left of a request that can't be read, so that it can be refused rather than left open. */
const idOnly = (data: unknown) => {
  if (isPlainRecord(data)) return { id: data.id };
  if (typeof data !== 'string') return undefined;
  const [, number, text] = /^\{"id":(?:(\d{1,15})|"([\w-]{1,64})"),/.exec(data.slice(0, 80)) ?? [];
  return { id: number ? Number(number) : text };
};

/** Reduces whatever a page posted to a JSON value of limited size. Never throws. */
export const parsePageMessage = (data: unknown): unknown => {
  try {
    const text = typeof data === 'string' ? data : toText(data);
    return text.length > maxMessageSize ? idOnly(data) : JSON.parse(text);
  } catch {
    return idOnly(data);
  }
};
