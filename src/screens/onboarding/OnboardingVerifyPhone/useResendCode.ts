import { useEffect, useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { useStartPhoneVerification } from '@/api/onboarding/signUpSteps';
import { trackError } from '@/errors/trackError';

/** How long the next code can't be asked for, in milliseconds. */
export const resendWait = (sentAgain: number) => 2 ** (sentAgain + 1) * 1000 + 5000;

/** Sends the code anew, each time after a longer wait. */
export const useResendCode = ({ phone, onFailure }: { phone: string; onFailure: () => void }) => {
  const { signMessage } = useWallet();
  const startPhoneVerification = useStartPhoneVerification();
  const [sentAgain, setSentAgain] = useState(0);
  const [isSending, setIsSending] = useState(false);
  const [isWaiting, setIsWaiting] = useState(false);

  useEffect(() => {
    if (!sentAgain) return;
    const timer = setTimeout(() => setIsWaiting(false), resendWait(sentAgain));
    return () => clearTimeout(timer);
  }, [sentAgain]);

  const resend = async () => {
    setIsSending(true);
    try {
      await startPhoneVerification({ phone, signMessage });
      setIsWaiting(true);
      setSentAgain(count => count + 1);
    } catch (error) {
      trackError(error);
      onFailure();
    }
    setIsSending(false);
  };
  return { resend, isSending, isWaiting };
};
