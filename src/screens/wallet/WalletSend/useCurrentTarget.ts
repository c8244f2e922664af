import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useNonSuspensePrimaryAddress } from '@/api/wallet/payments';
import { isSameAddress } from '@/wallet/hex';
import { isPayable, type SendTarget } from '@/wallet/transactions/buildSend';
import { isNamed } from './targetRows';

/**
 * Reads a person's address anew, since they may have given up the one that they were chosen with. The payment has to
 * wait until it is confirmed.
 */
export const useCurrentTarget = (chosen: SendTarget) => {
  const viewer = useCurrentUser_UNSAFE();
  // Of the viewer's own addresses, any may be chosen.
  const person = isNamed(chosen, viewer) ? chosen : undefined;
  const { data, isFetchedAfterMount, isError, isFetching, refetch } = useNonSuspensePrimaryAddress(
    { zun: person?.user.zun ?? viewer.zun },
    { staleTime: 0, enabled: !!person },
  );
  const state = { target: chosen, isConfirmed: false, hasMoved: false, hasFailed: false, refetch };
  if (!person) return { ...state, isConfirmed: true };
  if (isFetching || !isFetchedAfterMount) return state;
  if (isError) return { ...state, hasFailed: true };

  const target = { ...person, address: data?.address };
  if (!isPayable(target)) return { ...state, target: undefined };
  return { ...state, target, isConfirmed: true, hasMoved: !isSameAddress(target.address, chosen.address) };
};
