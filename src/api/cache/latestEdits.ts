import type { Query } from '@tanstack/react-query';
import { mergeRecords } from '@/utilities/records';

/** How long an answer may take. One that was on its way while somebody changed a record knows nothing of that. */
const editProtectionTime = 10_000;

type Edit = { changes: object; madeAt: number };

const edits = new WeakMap<Query, Edit>();

const latestIn = (entry: Query | undefined) => {
  const edit = entry && edits.get(entry);
  return edit && Date.now() - edit.madeAt < editProtectionTime ? edit.changes : undefined;
};

/** Keeps what somebody changes in an entry from being taken back by answers that are on their way. */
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
