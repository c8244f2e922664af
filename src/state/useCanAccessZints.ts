/*
 * Grants access unless the zun is in the excluded set; without a user, it is denied.
 */
import { useCurrentUser } from '@/account/signedIn';
import { accountsWithoutZints } from '@/settings';

export const canAccessZints = ({ zun }: { zun: number }) => !accountsWithoutZints.has(zun);

export const useCanAccessZints = () => {
  const user = useCurrentUser();
  return !!user && canAccessZints(user);
};
