/*
 * Runs the removal of one signer key and keeps the id of the resulting key transaction. The shared
 * payment hook calls back to simulate, submit or pay with zints; the last two store the id they
 * receive, which tells the screen that a removal is under way. Errors end in onError, where the
 * transaction limit becomes a failure state and the others become toasts. The returned confirm
 * looks for a running removal first and starts a payment only when it finds none.
 */
import { useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { newDeadline } from '@/api/connectedApps/consent';
import {
  findRunningRemoval,
  mayHavePaidToDisconnect,
  useFetchSignerRemoveHash,
  useInvalidateSigner,
  usePayZintsAndDisconnectApp,
  useRemoveSigner,
  useSimulateRemoveSignedKeyRequest,
} from '@/api/connectedApps/signers';
import type { SignerRecord } from '@/api/records/ConnectedApps';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { describeRevert, failureOf } from '../common/keyFailure';
import { type PaymentStep, useKeyPayment } from '../common/useKeyPayment';

/** `name` is the app's name in analytics. */
export const useDisconnectApp = ({ publicKey, deletedAt }: SignerRecord, name: string) => {
  const { signDigest } = useWallet();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const fetchHash = useFetchSignerRemoveHash();
  const simulate = useSimulateRemoveSignedKeyRequest();
  const remove = useRemoveSigner();
  const payZints = usePayZintsAndDisconnectApp();
  const invalidateSigner = useInvalidateSigner();
  const [failure, setFailure] = useState<'key_transaction_limit' | 'payment_failed'>();
  // The initialiser runs once per mount, so a removal found running when the screen opens is
  // picked up without a swipe.
  const [keyTransactionId, setKeyTransactionId] = useState(() => findRunningRemoval(publicKey));

  // The signed hash was fetched for this key and this deadline, so the three values must travel
  // together. Each call takes a new deadline and asks for a new signature.
  const signRemoval = async () => {
    const deadline = newDeadline();
    const { hash } = (await fetchHash({ publicKey, deadline })).result;
    return { publicKey, deadline, signature: await signDigest(hash) };
  };

  const onError = (error: unknown, step: PaymentStep) => {
    if (step !== 'store') trackEvent(MobileAmpEvent.DeleteConnectAppFailed, { name });
    // The removal may have gone through although its response didn't arrive.
    void invalidateSigner({ publicKey });
    const next = failureOf(error);
    const { reason } = next;
    if (next.reason === 'transaction_would_revert') {
      const message = describeRevert(next.revertName);
      // The failure stays unset here, so the confirmation remains on screen and the user can try
      // again.
      toast.show(message, { type: 'danger' });
      trackEvent(MobileAmpEvent.ConnectAppFailed, { name, reason, message });
    } else if (reason === 'key_transaction_limit') {
      setFailure(reason);
      trackEvent(MobileAmpEvent.ConnectAppFailed, { name, reason });
    } else {
      toast.show('Failed to disconnect app');
      trackError(new Error(`Failed to remove signer ${publicKey}`, { cause: error }));
    }
  };

  const payment = useKeyPayment({
    type: 'remove-onchain-signers',
    isApplied: !!deletedAt,
    simulate: async () => {
      trackEvent(MobileAmpEvent.SlideAndSimulateRemoveSigner);
      await simulate(await signRemoval());
    },
    submit: async () => {
      trackEvent(MobileAmpEvent.ConfirmDeleteConnectApp, { appName: name });
      setKeyTransactionId((await remove(await signRemoval())).keyTransactionId);
    },
    mayHavePaidZints: () => mayHavePaidToDisconnect(publicKey),
    submitWithZints: async zintsOfferingToken => {
      // One signed removal serves both calls, so what is paid for is exactly what was simulated. A
      // rejected simulation stops before the payment.
      const removal = await signRemoval();
      await simulate(removal);
      setKeyTransactionId((await payZints({ ...removal, zintsOfferingToken })).keyTransactionId);
    },
    onPurchaseSuccess: price =>
      trackEvent(MobileAmpEvent.RemoveSignerRequestIAPSuccessful, { price, appName: name }),
    onPurchaseFailure: price => {
      trackEvent(MobileAmpEvent.RemoveSignerRequestIAPFailed, { price, appName: name });
      setFailure('payment_failed');
    },
    onError,
  });

  const confirm = async () => {
    // An earlier removal's response may have come after the screen was left and opened again.
    const runningId = findRunningRemoval(publicKey);
    // Setting the id is enough to move the screen on to the progress, and no second payment
    // begins.
    if (runningId) setKeyTransactionId(runningId);
    else await payment.confirm();
  };
  // The spread has to come first so that this confirm replaces the payment's own; in the other
  // order the check for a running removal would be lost.
  return { payment: { ...payment, confirm }, failure, keyTransactionId };
};
