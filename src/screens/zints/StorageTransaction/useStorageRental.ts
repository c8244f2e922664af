import { useEffect, useState } from 'react';
import { forgetPaidStorage } from '@/account/purchaseFlow';
import { useWallet } from '@/account/Wallet';
import { isUnpaidError } from '@/api/client/apiErrors';
import type { InputOf } from '@/api/operations/operations';
import { usePollForOnchainAction } from '@/api/purchases/onchainAction';
import { useRentStorage } from '@/api/purchases/storage';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useIsMounted } from '@/utilities/hooks';

/** Rents the paid units and returns the state of the on-chain action. */
export const useStorageRental = ({ units, productPurchaseTrackingId }: InputOf<'rentStorage'>) => {
  const [state, setState] = useState('pending');
  const rentStorage = useRentStorage();
  const pollForOnchainAction = usePollForOnchainAction();
  const navigateAfterWork = useNavigateAfterWork();
  const isMounted = useIsMounted();
  const { getAddress } = useWallet();
  const toast = useRootToast();
  const forgetPayment = () => forgetPaidStorage(getAddress(), productPurchaseTrackingId).catch(trackError);

  const { run } = useAsyncAction(
    async () => {
      const { result } = await rentStorage({ units, productPurchaseTrackingId });
      await forgetPayment();
      const action = await pollForOnchainAction({
        onchainActionId: result.onchainAction.id,
        isWanted: isMounted,
      });
      if (action) setState(action.state);
    },
    {
      onError: error => {
        trackError(error);
        if (isUnpaidError(error)) void forgetPayment();
        toast.show('There was a problem purchasing storage', { type: 'danger' });
        void navigateAfterWork(({ pop }) => pop());
      },
    },
  );
  useEffect(() => void run(), [run]);
  return state;
};
