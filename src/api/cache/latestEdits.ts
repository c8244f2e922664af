import type { Query } from '@tanstack/react-query';
import { mergeRecords } from '@/utilities/records';

/** How long a response may be in flight. One requested before a write ended may lack what it changed. */
const editProtectionTime = 10_000;

type Write = { endedAt: number };
type Edit = { changes: object; write: Write };

const edits = new WeakMap<Query, Edit[]>();
let currentWrite: Write | undefined;

/** Runs a write's optimistic step. The returned function tells that the write has ended. */
export const startWrite = (edit: () => void) => {
  const write: Write = { endedAt: Number.POSITIVE_INFINITY };
  currentWrite = write;
  edit();
  currentWrite = undefined;
  return () => {
    write.endedAt = Date.now();
  };
};

const latestIn = (entry: Query | undefined) =>
  ((entry && edits.get(entry)) ?? []).filter(({ write }) => Date.now() - write.endedAt < editProtectionTime);

/** Protects an optimistic edit from being overwritten by in-flight responses. */
export const rememberEdit = (entry: Query, changes: object) => {
  const write = currentWrite ?? { endedAt: Date.now() };
  edits.set(entry, [...latestIn(entry), { changes, write }]);
};

export const forgetEdits = (entry: Query) => void edits.delete(entry);

export const withLatestEdits = <RecordType extends object>(
  entry: Query | undefined,
  record: RecordType,
): RecordType =>
  latestIn(entry).reduce((edited, { changes }) => mergeRecords<RecordType>(edited, changes), record);
