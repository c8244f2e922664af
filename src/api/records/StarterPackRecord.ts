import type { UserRecord } from './UserRecord';

/** A list of accounts that others can follow with one press. */
export type StarterPackRecord = {
  id: string;
  name: string;
  description: string;
  labels: string[];
  creator: UserRecord;
  /** Only on the record handed to the wizard. */
  items?: { type: 'account'; item: UserRecord }[];
};
