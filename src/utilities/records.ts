import { replaceEqualDeep } from '@tanstack/react-query';

type Fields = Record<string, unknown>;

export const isPlainRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Which nested records are merged member by member; lists and all others are replaced whole. */
type Depth = 'all' | readonly string[];

const merge = (held: Fields, updates: Fields, depth: Depth, clearsFields: boolean): Fields => {
  const merged: Fields = { ...held };
  for (const [name, update] of Object.entries(updates)) {
    if (update === undefined && !clearsFields) continue;
    const current = held[name];
    const goesDeeper = depth === 'all' || depth.includes(name);
    merged[name] =
      goesDeeper && isPlainRecord(current) && isPlainRecord(update)
        ? merge(current, update, depth, clearsFields)
        : update;
  }
  return merged;
};

/**
 * The held record with the updates laid over it: a field given without a value is cleared, a field left out
 * stays. What is equal keeps its identity, down to the whole record when nothing changes.
 */
export const mergeRecords = <RecordType extends object>(
  held: RecordType | undefined,
  updates: Partial<RecordType>,
  depth: Depth = 'all',
): RecordType => {
  if (!held) return updates as RecordType;
  return replaceEqualDeep(held, merge(held as Fields, updates as Fields, depth, true)) as RecordType;
};

/** The source laid over the target, where a field without a value leaves the target's. */
export const mergeExceptArrays = <Target extends object, Source extends object>(
  target: Target,
  source: Source,
) => merge(target as Fields, source as Fields, 'all', false) as Target & Source;
