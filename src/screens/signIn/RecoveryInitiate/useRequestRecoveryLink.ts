/*
 * Sends the request for a recovery link on behalf of both the initiate and the confirm screen,
 * which differ only in what they do on success.
 */
import { useInitiateRecovery } from '@/api/signIn/recovery';
import { useRootToast } from '@/components/toasts/useRootToast';
import { VellomireError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';

/** Requests a recovery link, and shows any error. */
export const useRequestRecoveryLink = ({ onSent }: { onSent: (email: string) => void }) => {
  const initiateRecovery = useInitiateRecovery();
  const toast = useRootToast();

  const { run: send, isBusy: isSending } = useAsyncAction(
    async (typedEmail: string) => {
      // Callers pass the text as typed; the trimmed form is both sent and handed to onSent.
      const email = typedEmail.trim();
      await initiateRecovery({ email });
      onSent(email);
    },
    {
      onError: error => {
        trackError(new VellomireError('Failed to initiate recovery', { error }));
        const id = toast.show('Failed to initiate recovery', { id: 'recovery-link', type: 'danger' });
        // Gives useAsyncAction the means to take this toast down again.
        return () => toast.hide(id);
      },
    },
  );
  return { send, isSending };
};
