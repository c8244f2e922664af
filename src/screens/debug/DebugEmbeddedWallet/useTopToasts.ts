/*
 * Shows danger and success toasts at the top of the screen, and builds error handlers that put a
 * given prefix before the error text.
 */
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';

export const useTopToasts = () => {
  const toast = useRootToast();
  const showProblem = (text: string) => toast.show(text, { type: 'danger', placement: 'top' });
  return {
    showProblem,
    showSuccess: (text: string) => toast.show(text, { type: 'success', placement: 'top' }),
    /** Makes an error handler that shows and reports the error. */
    failsAs: (prefix: string) => (error: unknown) => {
      showProblem(`${prefix}: ${error}`);
      trackError(error);
    },
  };
};
