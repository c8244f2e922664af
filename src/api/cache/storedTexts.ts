import { sleep } from '@/utilities/scheduling';
import { cutText } from '@/utilities/text';

/** The subset of the key-value store's API that cache persistence needs. */
export type TextStore = {
  getAllKeys: () => Promise<readonly string[]>;
  multiGet: (keys: readonly string[]) => Promise<readonly (readonly [string, string | null])[]>;
  multiSet: (pairs: [string, string][]) => Promise<void>;
  multiRemove: (keys: readonly string[]) => Promise<void>;
};

/** Android can't read back values of about 2 MB; this length stays below that for any characters. */
const maxTextLength = 500_000;
/** As much as a slow phone can serialize and write within one frame. */
const maxBatchLength = 50_000;
const pauseBetweenWrites = 16;
const readBatchSize = 200;

const bigIntegerMark = '$bigint';

const replace = (_: string, field: unknown) =>
  typeof field === 'bigint' ? { [bigIntegerMark]: String(field) } : field;

/** A replacer makes serializing several times slower, so use it only when a big integer was refused. */
export const serialize = (value: unknown) => {
  try {
    return JSON.stringify(value);
  } catch {
    return JSON.stringify(value, replace);
  }
};

const revive = (_: string, field: unknown) => {
  const digits = (field as Record<string, unknown> | null)?.[bigIntegerMark];
  return typeof digits === 'string' ? BigInt(digits) : field;
};

/** A reviver makes parsing several times slower, so use it only when needed. */
export const deserialize = (text: string) =>
  JSON.parse(text, text.includes(bigIntegerMark) ? revive : undefined);

export const isTooLong = (text: string) => text.length > maxTextLength;

export const splitText = (text: string): string[] => {
  const first = cutText(text, maxTextLength);
  return first === text ? [text] : [first, ...splitText(text.slice(first.length))];
};

export const readTexts = async (store: TextStore, keys: readonly string[]) => {
  const texts = new Map<string, string>();
  for (let start = 0; start < keys.length; start += readBatchSize) {
    for (const [key, text] of await store.multiGet(keys.slice(start, start + readBatchSize))) {
      if (text !== null) texts.set(key, text);
    }
  }
  return texts;
};

/**
 * Writes strings in order and in small batches, pausing in between unless flushing. Removals run after the
 * writes queued before them. `finish` reports whether everything succeeded.
 */
export const createTextWriter = (
  store: TextStore,
  { isFlushing, reportFailure }: { isFlushing: () => boolean; reportFailure: (error: unknown) => void },
) => {
  let waiting: [string, string][] = [];
  let length = 0;
  let obsolete = new Set<string>();
  let hasFailed = false;

  const writeBatch = async () => {
    const [texts, keys] = [waiting, [...obsolete]];
    [waiting, obsolete, length] = [[], new Set(), 0];
    if (hasFailed) return;
    try {
      if (texts.length) await store.multiSet(texts);
      if (keys.length) await store.multiRemove(keys);
    } catch (error) {
      hasFailed = true;
      reportFailure(error);
    }
    if (!isFlushing()) await sleep(pauseBetweenWrites);
  };

  return {
    put: async (key: string, text: string) => {
      waiting.push([key, text]);
      obsolete.delete(key);
      length += text.length;
      if (length >= maxBatchLength) await writeBatch();
    },
    remove: (keys: readonly string[]) => {
      for (const key of keys) obsolete.add(key);
    },
    finish: async () => {
      await writeBatch();
      return !hasFailed;
    },
  };
};

export type TextWriter = ReturnType<typeof createTextWriter>;
