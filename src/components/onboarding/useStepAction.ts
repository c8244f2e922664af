import { type AsyncActionOptions, useAsyncAction } from '@/errors/useAsyncAction';
import { useOnFocus } from '@/routing/useOnFocus';

/**
 * The action of a sign-up step. It returns true when it opens the next step, and then stays busy during the
 * transition, until the user comes back to this screen.
 */
export const useStepAction = <Args extends unknown[]>(
  action: (...args: Args) => Promise<boolean>,
  { onError }: Pick<AsyncActionOptions<boolean>, 'onError'> = {},
) => {
  const step = useAsyncAction(action, { onError, staysBusyIf: isLeaving => isLeaving });
  useOnFocus(step.release);
  return step;
};
