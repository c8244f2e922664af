import { osName } from 'expo-device';
import { type PropsWithChildren, useEffect, useRef } from 'react';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { productAnalytics } from '@/platform/productAnalytics';
import { useVersion } from './Version';
import { useWallet } from './Wallet';

const useAnalyticsUser = (zun: number | undefined) => {
  const known = useRef<number>(undefined);
  useEffect(() => {
    if (zun === known.current) return;
    if (zun) productAnalytics.setUserId(String(zun));
    else productAnalytics.reset();
    known.current = zun;
  }, [zun]);
};

/** Reports the user and the app version to product analytics. */
export const SessionBreadcrumbs = ({ children }: PropsWithChildren) => {
  const { address } = useWallet();
  const { nativeApplicationVersion, nativeBuildVersion, releaseChannel, updateId } = useVersion();
  const { user, email, hasConfirmedEmail } = useCachedOnboardingState().result.state;
  const confirmedEmail = hasConfirmedEmail ? email : undefined;
  const username = user?.username;
  useAnalyticsUser(user?.zun);

  useEffect(() => {
    const version = `${nativeApplicationVersion} (${nativeBuildVersion})`;
    // Reading the system's name is slow in a browser, so it is kept out of start-up.
    productAnalytics.setUserProperties(() => ({
      app_version: `${version} (${osName})`,
      brimlark_version: version,
      updates_channel: releaseChannel || '-',
      updates_id: updateId ?? '',
      ...(address && { address }),
      ...(confirmedEmail && { email: confirmedEmail }),
      ...(username && { username }),
    }));
  }, [
    nativeApplicationVersion,
    nativeBuildVersion,
    releaseChannel,
    updateId,
    address,
    confirmedEmail,
    username,
  ]);

  return children;
};
