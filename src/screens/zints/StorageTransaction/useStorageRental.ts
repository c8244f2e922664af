/*
 * Sends the storage rental when the component mounts and follows it to an on-chain result. The
 * returned state starts as 'pending' and becomes 'completed' when an earlier attempt already used
 * the payment, otherwise the state of the polled action. A failure is tracked, shown in a toast,
 * and leaves the screen.
 */
import { useEffect, useState } from 'react';
import { forgetPaidStorage, notePaymentUse, reviewPayment } from '@/account/purchaseFlow';
import { useWallet } from '@/account/Wallet';
import { isUnpaidError } from '@/api/client/apiErrors';
import type { InputOf } from '@/api/operations/operations';
import { usePollForOnchainAction } from '@/api/purchases/onchainAction';
import { runningRental, useRentStorage, useSimulateRentStorage } from '@/api/purchases/storage';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useIsMounted } from '@/utilities/hooks';

const type = 'rent-storage';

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

  const rent = async () => {
    const address = getAddress();
    const running = runningRental();
    const started = running.find();
    // A rental noted under the same tracking id is resumed through its action id, so mounting
    // again doesn't send a second request.
    if (started?.rental.productPurchaseTrackingId === productPurchaseTrackingId)
      return started.onchainActionId;
    const rental = { units, productPurchaseTrackingId };
    // Must come before the request: the catch below needs the answer to tell a lost response from
    // a payment that is really missing.
    const mayBeRented = await notePaymentUse(type, address);
    const response = await rentStorage(rental).catch(async error => {
      // Once the review passes, an unpaid error after a possible earlier rental resolves to
      // undefined, which ends as 'completed'. Other errors are rethrown.
      await reviewPayment(error, { type, address, simulate });
      // An earlier attempt, whose response was lost, has used the payment.
      if (!mayBeRented || !isUnpaidError(error)) throw error;
    });
    if (!response) return undefined;
    const onchainActionId = response.result.onchainAction.id;
    running.note({ rental, onchainActionId });
    // The rental has been accepted by now, so a failed cleanup is only tracked; throwing would
    // report a failed purchase.
    await forgetPaidStorage(address, productPurchaseTrackingId).catch(trackError);
    return onchainActionId;
  };

  const { run } = useAsyncAction(
    async () => {
      const onchainActionId = await rent();
      if (!onchainActionId) return setState('completed');
      const action = await pollForOnchainAction({ onchainActionId, isWanted: isMounted });
      if (!action || !isMounted()) return;
      // Reached only with a result on a mounted screen. Leaving earlier keeps the note, so a later
      // mount can resume polling.
      runningRental().forget();
      setState(action.state);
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
