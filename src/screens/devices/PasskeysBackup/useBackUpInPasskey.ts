/*
 * Returns an async function that refreshes the onboarding state, tries to store the wallet's
 * phrase in a passkey and tracks how that ended. The user comes from the fresh response, while the
 * address and the phrase come from the wallet hook at render time. The caller gets the outcome
 * together with the response, so it needn't refresh again.
 */
import { useRefreshOnboardingState } from '@/account/onboardingState';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { backUpPhraseInPasskey } from '@/cryptography/passkeys';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';

/**
 * Backs the recovery phrase up in a new passkey. Rejects only when the onboarding state can't be refreshed; a
 * cancelled system sheet is no error.
 */
export const useBackUpInPasskey = () => {
  const { keyStore } = useVellomireCryptographyKeyStore();
  const { address, mnemonic } = useWallet();
  const refreshOnboardingState = useRefreshOnboardingState();
  const { trackEvent } = useAnalytics();

  const backUp = async (user: UserRecord | undefined) => {
    if (!user || !address || !mnemonic) return false;
    const { zun, username } = user;
    // A display name that is just `!` and the zun counts as none: for zun 42, `!42` becomes null
    // and `Ann` is passed on.
    const displayName = user.displayName === `!${zun}` ? null : user.displayName;
    await backUpPhraseInPasskey({
      keyStore,
      mnemonic,
      address,
      zun,
      username,
      displayName,
      pfpUrl: user.pfp?.url ?? '',
    });
    return true;
  };

  return async () => {
    // Awaited ahead of the first event, so a failed refresh leaves no enrolment event behind.
    const response = await refreshOnboardingState();
    trackEvent(AmpEvent.PasskeysEnrollInitiated);
    // A missing user, address or phrase gives false, and so does an error, which is why both are
    // tracked as rejected.
    const isBackedUp = await backUp(response.result.state.user).catch(() => false);
    trackEvent(isBackedUp ? AmpEvent.PasskeysEnrollCompleted : AmpEvent.PasskeysEnrollRejected);
    return { isBackedUp, response };
  };
};
