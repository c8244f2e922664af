/*
 * Turns a user's `zun` into a string, as list keys require.
 */
import type { UserRecord } from '@/api/records/UserRecord';

export const userKeyExtractor = ({ zun }: Pick<UserRecord, 'zun'>) => String(zun);
