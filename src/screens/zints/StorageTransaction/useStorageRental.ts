import { useEffect, useState } from 'react';
import { forgetPaidStorage, reviewPayment } from '@/account/purchaseFlow';
import { useWallet } from '@/account/Wallet';
import type { InputOf } from '@/api/operations/operations';
import { usePollForOnchainAction } from '@/api/purchases/onchainAction';
import { useRentStorage, useSimulateRentStorage } from '@/api/purchases/storage';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useIsMounted } from '@/utilities/hooks';

/** Rents the paid units and returns the state of the on-chain action. */
export const useStorageRental = ({ units, productPurchaseTrackingId }: InputOf<'rentStorage'>) => {
  const [state, setState] = useState('pending');
  const rentStorage = useRentStorage();
  const simulateRentStorage = useSimulateRentStorage();
  const pollForOnchainAction = usePollForOnchainAction();
  const navigateAfterWork = useNavigateAfterWork();
  const isMounted = useIsMounted();
  const { getAddress } = useWallet();
  const toast = useRootToast();
  const simulate = () => simulateRentStorage({ units });

  const { run } = useAsyncAction(
    async () => {
      const { result } = await rentStorage({ units, productPurchaseTrackingId }).catch(async error => {
        await reviewPayment(error, { type: 'rent-storage', address: getAddress(), simulate });
        throw error;
      });
      await forgetPaidStorage(getAddress(), productPurchaseTrackingId).catch(trackError);
      const action = await pollForOnchainAction({
        onchainActionId: result.onchainAction.id,
        isWanted: isMounted,
      });
      if (action) setState(action.state);
    },
    {
      onError: error => {
        trackError(error);
        toast.show('There was a problem purchasing storage', { type: 'danger' });
        void navigateAfterWork(({ pop }) => pop());
      },
    },
  );
  useEffect(() => void run(), [run]);
  return state;
};
