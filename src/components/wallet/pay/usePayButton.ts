import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { isUserRejection } from '@/wallet/providerErrors';
import { type PayUserParameters, usePayUser } from './PayUserProvider';

/** The action of a "Pay" button. Closing the wallet chooser is no failure. */
export const usePayButton = (parameters: PayUserParameters) => {
  const { launchPayUser } = usePayUser();
  const showFailure = useFailureToast();
  return useAsyncAction(() => launchPayUser(parameters), {
    onError: error => {
      if (!isUserRejection(error)) showFailure(error);
    },
  });
};
