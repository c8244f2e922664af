import type { QuibRecord } from './QuibRecord';

/** A page of a thread, in the backend's order. */
export type ThreadResult = {
  quibs: QuibRecord[];
  hasHiddenReplies?: boolean;
  /** The quib is no longer in its channel. */
  disallowed?: boolean;
};
