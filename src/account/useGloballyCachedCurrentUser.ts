import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { useCurrentUser } from './signedIn';

/** The signed-in user with every change made since the sign-in. */
export const useGloballyCachedCurrentUser = (): UserRecord | undefined =>
  useGloballyCachedUser({ fallback: useCurrentUser() });
