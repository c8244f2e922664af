/*
 * Runs the sign-in with a typed phrase and reports how it ends. A success is tracked and returned
 * to the screen, a phrase without a user is reported through a callback, and a thrown error goes
 * to onError. Both kinds of failure show a toast under the same id, so one replaces the other.
 */
import { AmpEvent, AmpEventsUsernameFallback } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useImportWalletFromMnemonic } from '@/components/onboarding/useImportWalletFromMnemonic';
import { isConnectionError } from '@/components/screen/getErrorDescription';
import { useRootToast } from '@/components/toasts/useRootToast';
import { describeRemedy } from '@/errors/describeRemedy';
import { logErrorInDevOnly } from '@/errors/devLog';
import { VellomireError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { sleep } from '@/utilities/scheduling';

/** Lets the spinner render first. */
const spinnerDelay = 50;

/** A fixed id, so that each attempt replaces the previous error toast. */
const toastId = 'import-wallet';

export const useSignInWithPhrase = () => {
  const importWalletFromMnemonic = useImportWalletFromMnemonic();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();

  // Handed to the import as a callback, so this case gets its own text instead of the one in
  // onError. The duration is in milliseconds: the long message stays for 10 seconds.
  const reportUnknownPhrase = () => {
    trackError(new Error('Error importing wallet - assuming user did not migrate to V2'));
    toast.show(
      'This recovery phrase is not associated with an active Vellomire account. If you previously were using Vellomire, your account may not have been migrated. Please try an account recovery.',
      { id: toastId, type: 'danger', duration: 10_000 },
    );
  };

  const importWallet = async (mnemonic: string) => {
    // Removes the last attempt's failure, which could otherwise be taken for the result of this
    // one.
    toast.hide(toastId);
    await sleep(spinnerDelay);
    trackEvent(AmpEvent.AuthClickLogInWithMnemonic);
    const isImported = await importWalletFromMnemonic({
      mnemonic,
      // The || also replaces an empty username, which ?? would let through.
      onSuccess: ({ username }) =>
        trackEvent(AmpEvent.AuthCompletedSignInWithMnemonic, {
          usernameFromWallet: username || AmpEventsUsernameFallback,
        }),
      onUserDoesNotExist: reportUnknownPhrase,
    });
    // The result is returned as well, because the screen clears its field by it.
    if (isImported) trackEvent(AmpEvent.ImportExistingMnemonic);
    return isImported;
  };

  const { run: signIn, isBusy } = useAsyncAction(importWallet, {
    onError: error => {
      logErrorInDevOnly(error);
      trackError(new VellomireError('Error importing wallet', { error }));
      // The advice brings its own full stop: a connection error reads “Error importing wallet.
      // Check your connection and try again.”, another one just “Error importing wallet”. A text
      // from describeRemedy replaces either.
      const advice = isConnectionError(error) ? '. Check your connection and try again.' : '';
      const text = describeRemedy(error) ?? `Error importing wallet${advice}`;
      toast.show(text, { id: toastId, type: 'danger' });
    },
  });
  return { signIn, isBusy };
};
