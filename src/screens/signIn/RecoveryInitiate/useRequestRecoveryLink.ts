import { useState } from 'react';
import { useInitiateRecovery } from '@/api/signIn/recovery';
import { useRootToast } from '@/components/toasts/useRootToast';
import { VellomireError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';

/** Has the link sent that starts a recovery; a failure is told here. */
export const useRequestRecoveryLink = ({ onSent }: { onSent: (email: string) => void }) => {
  const initiateRecovery = useInitiateRecovery();
  const toast = useRootToast();
  const [isSending, setIsSending] = useState(false);

  const send = async (typedEmail: string) => {
    const email = typedEmail.trim();
    setIsSending(true);
    try {
      await initiateRecovery({ email });
      onSent(email);
    } catch (error) {
      trackError(new VellomireError('Failed to initiate recovery', { error }));
      toast.show('Failed to initiate recovery', { id: 'recovery-link', type: 'danger' });
    }
    setIsSending(false);
  };
  return { send, isSending };
};
