import { replaceEqualDeep } from '@tanstack/react-query';

type Fields = Record<string, unknown>;

export const isPlainRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Which nested objects are merged deeply; arrays and all others are replaced. */
type Depth = 'all' | readonly string[];

const merge = (previous: Fields, updates: Fields, depth: Depth, clearsFields: boolean): Fields => {
  const merged: Fields = { ...previous };
  for (const [name, update] of Object.entries(updates)) {
    if (update === undefined && !clearsFields) continue;
    const current = previous[name];
    const goesDeeper = depth === 'all' || depth.includes(name);
    merged[name] =
      goesDeeper && isPlainRecord(current) && isPlainRecord(update)
        ? merge(current, update, depth, clearsFields)
        : update;
  }
  return merged;
};

/**
 * Merges updates into a record: a field set to undefined is cleared, an omitted field is kept. Equal values
 * keep their identity, including the whole record if nothing changes.
 */
export const mergeRecords = <RecordType extends object>(
  previous: RecordType | undefined,
  updates: Partial<RecordType>,
  depth: Depth = 'all',
): RecordType => {
  if (!previous) return updates as RecordType;
  return replaceEqualDeep(previous, merge(previous as Fields, updates as Fields, depth, true)) as RecordType;
};

/** Merges the source into the target, ignoring undefined fields. */
export const mergeExceptArrays = <Target extends object, Source extends object>(
  target: Target,
  source: Source,
) => merge(target as Fields, source as Fields, 'all', false) as Target & Source;

/** Like `map`, but returns the same list if no item changed. */
export const mapSharing = <Item>(items: Item[], change: (item: Item, index: number) => Item) => {
  const changed = items.map(change);
  return changed.every((item, index) => item === items[index]) ? items : changed;
};

/** Like `filter`, but returns the same list if no item was dropped. */
export const filterSharing = <Item>(items: Item[], keep: (item: Item) => boolean) =>
  items.every(keep) ? items : items.filter(keep);
