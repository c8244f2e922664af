/*
 * Wraps the request for a new code in a busy state and a cooldown that a timer ends. The count of
 * successful resends sets the length of the cooldown and restarts the timer.
 */
import { useEffect, useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { useStartPhoneVerification } from '@/api/onboarding/signUpSteps';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';

/** The cooldown before the next code can be requested, in milliseconds. */
export const resendWait = (sentAgain: number) => 2 ** (sentAgain + 1) * 1000 + 5000;

/** Resends the code, with a growing cooldown. */
export const useResendCode = ({ phone, onFailure }: { phone: string; onFailure: () => void }) => {
  const { signMessage } = useWallet();
  const startPhoneVerification = useStartPhoneVerification();
  const [sentAgain, setSentAgain] = useState(0);
  const [isWaiting, setIsWaiting] = useState(false);

  useEffect(() => {
    if (!sentAgain) return;
    // The first resend waits 2 ** 2 * 1000 + 5000 = 9000 ms, the second 13000 and the third 21000.
    const timer = setTimeout(() => setIsWaiting(false), resendWait(sentAgain));
    return () => clearTimeout(timer);
  }, [sentAgain]);

  const { run: resend, isBusy: isSending } = useAsyncAction(
    async () => {
      await startPhoneVerification({ phone, signMessage });
      // Reached only when the request succeeded, so a failed one starts no cooldown and can be
      // retried at once.
      setIsWaiting(true);
      setSentAgain(count => count + 1);
    },
    {
      onError: error => {
        trackError(error);
        onFailure();
      },
    },
  );
  return { resend, isSending, isWaiting };
};
