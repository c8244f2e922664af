import { useRootToast } from '@/components/toasts/useRootToast';
import { describeRemedy } from '@/errors/describeRemedy';
import { trackError } from '@/errors/trackError';

/** Reports a failed action and tells the user. The returned function hides the toast again. */
export const useFailureToast = (
  text = 'Failed, please try again',
  { placement = 'top' }: { placement?: 'top' | 'bottom' } = {},
) => {
  const toast = useRootToast();
  return (error: unknown) => {
    trackError(error);
    const id = toast.show(describeRemedy(error) ?? text, { type: 'danger', placement });
    return () => toast.hide(id);
  };
};
