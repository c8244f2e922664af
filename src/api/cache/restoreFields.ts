import { isPlainRecord } from '@/utilities/records';

/** An edit names these only to say which record it is about. */
const idFields = new Set(['zun', 'hash', 'key', 'domain']);

/**
 * Gives every field that an edit changed its previous value. A field that had none is removed rather than set to
 * undefined, which would hide the value in a component's own copy of the record.
 */
export const restoreFields = <RecordType extends object>(
  current: RecordType,
  changes: object,
  previous: unknown,
): RecordType => {
  const restored = { ...current } as Record<string, unknown>;
  const before = isPlainRecord(previous) ? previous : {};
  for (const [name, change] of Object.entries(changes)) {
    const field = restored[name];
    if (isPlainRecord(change) && isPlainRecord(field))
      restored[name] = restoreFields(field, change, before[name]);
    else if (name in before) restored[name] = before[name];
    else if (!idFields.has(name)) delete restored[name];
  }
  return restored as RecordType;
};
