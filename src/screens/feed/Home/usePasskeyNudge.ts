/*
 * Checks after sign-in data is available whether to suggest a passkey backup, and opens that
 * screen at most once per run of the effect. `needsNudge` makes the decision; the hook supplies
 * the account and drops an outdated answer.
 */
import { isDevice } from 'expo-device';
import { useEffect, useEffectEvent } from 'react';
import { Platform } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { findStoredPasskey, isPasskeysSupported } from '@/cryptography/passkeys';
import { stores } from '@/cryptography/stores';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { passkeyNudgeExcludedZuns } from '@/settings';
import { readSecureItem } from '@/storage/items';
import { userDismissedPasskeysKey } from '@/storage/keys';

/**
 * Evaluation stops at the first condition that fails, so the cheap synchronous checks spare the
 * storage reads. The passkey lookup is by address: one stored for another account doesn't prevent
 * the nudge.
 */
const needsNudge = async (address: string, zun: number) =>
  Platform.OS === 'ios' &&
  isDevice &&
  !passkeyNudgeExcludedZuns.has(zun) &&
  !(await readSecureItem({ key: userDismissedPasskeysKey })) &&
  (await isPasskeysSupported(stores)) &&
  !(await findStoredPasskey({ ...stores, address }));

/** Offers a passkey backup to iPhone users who have none and haven't declined. */
export const usePasskeyNudge = () => {
  const { address, mnemonic } = useWallet();
  const zun = useCachedOnboardingState().result.state.user?.zun;
  const { trackEvent } = useAnalytics();
  const { afterWork } = useNavigationMethods();
  // Just the presence of the phrase matters, and the effect depends on this boolean instead of the
  // phrase itself.
  const hasPhrase = !!mnemonic;

  const nudge = useEffectEvent(() => {
    trackEvent(AmpEvent.PasskeysEnrollPromptShown, { trigger: 'first_prompt' });
    afterWork(actions => actions.push('PasskeysBackupExistingUser'));
  });

  useEffect(() => {
    if (!address || !zun || !hasPhrase) return;
    let isCurrent = true;
    // A check that fails counts as no nudge: the rejection is swallowed, so a storage error
    // neither surfaces nor opens the screen.
    needsNudge(address, zun).then(
      isNeeded => isNeeded && isCurrent && nudge(),
      () => {},
    );
    return () => {
      // After an unmount or an account change, a check still in progress must not open the screen
      // for the earlier account.
      isCurrent = false;
    };
  }, [address, zun, hasPhrase]);
};
