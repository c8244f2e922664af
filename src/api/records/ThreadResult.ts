import type { QuibRecord } from './QuibRecord';

/** A part of a thread, in the order the backend chose. */
export type ThreadResult = {
  quibs: QuibRecord[];
  hasHiddenReplies?: boolean;
  /** The quib is no longer in its channel. */
  disallowed?: boolean;
};
