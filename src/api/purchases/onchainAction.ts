/*
 * Caches on-chain actions by id and offers a hook that asks for one repeatedly until it leaves the
 * pending state.
 */
import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import { trackError } from '@/errors/trackError';

type Input = InputOf<'getOnchainAction'>;

/**
 * Milliseconds between the end of one request and the start of the next, so requests of one loop
 * don't overlap.
 */
const pollInterval = 3000;

const onchainActionFamily = recordFamily({
  key: ({ onchainActionId }: Partial<Input>) => compactQueryKey(['onchainAction', onchainActionId]),
  fetch: async ({ apiClient }, input: Input) =>
    requireResult('getOnchainAction', await apiClient.getOnchainAction(input), 'onchainAction').result,
});

const { useFetch: useRefreshOnchainAction } = onchainActionFamily;

/** Resolves to the action once its state is final, or to undefined once it is no longer wanted. */
export const usePollForOnchainAction = () => {
  const refresh = useRefreshOnchainAction();
  return async ({ onchainActionId, isWanted }: Input & { isWanted: () => boolean }) => {
    while (isWanted()) {
      // A failed request goes to trackError instead of rejecting here.
      const action = await refresh({ onchainActionId }).then(result => result.onchainAction, trackError);
      if (action && action.state !== 'pending') return action;
      // isWanted is read again after this wait, so a cancelled poll ends without another request.
      await new Promise(resolve => setTimeout(resolve, pollInterval));
    }
    return undefined;
  };
};
