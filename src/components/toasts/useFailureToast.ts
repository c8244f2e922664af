import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';

/** Reports a failed action and asks the user to try again. */
export const useFailureToast = () => {
  const toast = useRootToast();
  return (error: unknown) => {
    trackError(error);
    toast.show('Failed, please try again', { type: 'danger', placement: 'top' });
  };
};
