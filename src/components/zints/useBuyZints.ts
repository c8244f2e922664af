import { useSendBuyZintsInfoEmail } from '@/api/zints/buyZints';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { showAlert } from '@/platform/showAlert';

/** The action behind every "Buy zints": requests the email, and says whether that worked. */
export const useBuyZints = () => {
  const sendEmail = useSendBuyZintsInfoEmail();
  const onError = useFailureToast();
  return useAsyncAction(
    async () => {
      await sendEmail();
      showAlert('Check your email for next steps', undefined, [{ text: 'OK' }]);
    },
    { onError },
  );
};
