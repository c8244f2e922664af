/*
 * Two effects keep the monitoring service's user in step with the account. The first runs again
 * whenever the zun, address, confirmed email, admin status or sampling flag changes, and may raise
 * the stored sampling rate before it passes the user on. The second acts only at unmount.
 */
import { type PropsWithChildren, useEffect } from 'react';
import { useWallet } from '@/account/Wallet';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { monitoring } from '@/platform/monitoring';
import { fullSamplingZuns } from '@/settings';
import { setDatadogRUMSamplingRate } from '@/storage/syncStorage';
import { useUserAppContext } from './UserAppContext';
import { useIsAdmin } from './useIsAdmin';

/** Tells the monitoring service who is signed in, and forgets them at sign-out. */
export const DataDogTracker = ({ children }: PropsWithChildren) => {
  const { address } = useWallet();
  const { user, email, hasConfirmedEmail } = useCachedOnboardingState().result.state;
  const { higherClientEventSamplingRateEnabled } = useUserAppContext();
  const isAdmin = useIsAdmin();
  const zun = user?.zun;
  // An email that is not confirmed yet is withheld; confirming it changes this value and so sends
  // the user again.
  const confirmedEmail = hasConfirmedEmail ? email : undefined;

  useEffect(() => {
    if (!zun) return;
    // Any one of the three is enough: a zun listed in fullSamplingZuns gets the full rate without
    // being an admin.
    if (isAdmin || higherClientEventSamplingRateEnabled || fullSamplingZuns.has(zun))
      setDatadogRUMSamplingRate({ samplingRate: 100 });
    monitoring.setUser({
      id: String(zun),
      address,
      zun,
      email: confirmedEmail,
      cohort: higherClientEventSamplingRateEnabled ? 'in_us' : 'default',
    });
  }, [address, zun, confirmedEmail, isAdmin, higherClientEventSamplingRateEnabled]);

  // Kept apart from the effect above, whose cleanup would also run at each change of address or
  // email and clear the user in between.
  useEffect(
    () => () => {
      monitoring.setUser(undefined);
    },
    [],
  );

  return children;
};
