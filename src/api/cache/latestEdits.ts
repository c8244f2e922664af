import type { Query } from '@tanstack/react-query';
import { mergeRecords } from '@/utilities/records';

/** How long a response may be in flight. One requested before an edit doesn't include that edit. */
const editProtectionTime = 10_000;

type Edit = { changes: object; madeAt: number };

const edits = new WeakMap<Query, Edit>();

const latestIn = (entry: Query | undefined) => {
  const edit = entry && edits.get(entry);
  return edit && Date.now() - edit.madeAt < editProtectionTime ? edit.changes : undefined;
};

/** Protects an optimistic edit from being overwritten by in-flight responses. */
export const rememberEdit = (entry: Query, changes: object) =>
  void edits.set(entry, { changes: mergeRecords(latestIn(entry), changes), madeAt: Date.now() });

export const forgetEdits = (entry: Query) => void edits.delete(entry);

export const withLatestEdits = <RecordType extends object>(
  entry: Query | undefined,
  record: RecordType,
): RecordType => {
  const changes = latestIn(entry);
  return changes ? mergeRecords<RecordType>(record, changes) : record;
};
