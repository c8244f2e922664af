import { useState } from 'react';
import { AmpEvent, AmpEventsUsernameFallback } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useImportWalletFromMnemonic } from '@/components/onboarding/useImportWalletFromMnemonic';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { authenticatePasskey, getStoredPasskeys, isPasskeysSupported } from '@/cryptography/passkeys';
import type { StoredPasskey } from '@/cryptography/records';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { CouldNotImportWalletError, CouldNotInitPasskeysError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useOnMount } from '@/utilities/hooks';
import { sleep } from '@/utilities/scheduling';

/** Lets the system's sheet close before the sign-in takes the JS thread's time. */
const sheetCloses = 500;

/** The accounts that have a passkey on this device; undefined until they have been read. */
export const useStoredPasskeys = () => {
  const { keyStore } = useVellomireCryptographyKeyStore();
  const [passkeys, setPasskeys] = useState<StoredPasskey[]>();
  const read = async () => ((await isPasskeysSupported({ keyStore })) ? getStoredPasskeys({ keyStore }) : []);
  useOnMount(() =>
    read().then(setPasskeys, error => {
      trackError(new CouldNotInitPasskeysError({ error }));
      setPasskeys([]);
    }),
  );
  return passkeys;
};

/** One sign-in at a time: two imports at once would race for the device's key. */
export const usePasskeySignIn = () => {
  const { keyStore } = useVellomireCryptographyKeyStore();
  const importWalletFromMnemonic = useImportWalletFromMnemonic();
  const { trackEvent } = useAnalytics();
  const reportFailure = useFailureToast();
  const [chosenId, setChosenId] = useState<string>();

  const { run, isBusy } = useAsyncAction(
    async (credentialId: string) => {
      setChosenId(credentialId);
      const phrase = await authenticatePasskey({ keyStore, credentialId });
      await sleep(sheetCloses);
      trackEvent(AmpEvent.AuthClickLogInWithPasskeys);
      await importWalletFromMnemonic({
        mnemonic: phrase.trim().toLowerCase(),
        onSuccess: ({ username }) =>
          trackEvent(AmpEvent.AuthCompletedSignInWithPasskeys, {
            usernameFromWallet: username || AmpEventsUsernameFallback,
          }),
        onUserDoesNotExist: () =>
          trackError(new Error('Error importing wallet - assuming user did not migrate to V2')),
      }).catch(error => reportFailure(new CouldNotImportWalletError({ error })));
    },
    // Says nothing: as a rule, the user has cancelled the system's sheet.
    { onError: error => trackError(new CouldNotImportWalletError({ error })) },
  );
  return { signIn: run, busyId: isBusy ? chosenId : undefined, hasStarted: chosenId !== undefined };
};
