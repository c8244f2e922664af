/*
 * Drives the approval of a signed key request. It gives the shared payment hook the callbacks that
 * simulate, approve or pay with zints, and keeps the latest failure for the screen to show. Errors
 * from those steps arrive in onError, which stores the failure, invalidates the cached request and
 * then reports by kind.
 */
import { useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import {
  mayHavePaidToConnect,
  useApproveSignedKeyRequest,
  useInvalidateSignedKeyRequest,
  usePayZintsAndConnectApp,
  useSimulateCreateSignedKeyRequest,
} from '@/api/connectedApps/signedKeyRequests';
import type { SignedKeyRequestRecord } from '@/api/records/ConnectedApps';
import { trackError } from '@/errors/trackError';
import { describeRevert, failureOf, type KeyFailure } from '../common/keyFailure';
import { type PaymentStep, useKeyPayment } from '../common/useKeyPayment';

export const useConnectApp = (token: string, request: SignedKeyRequestRecord) => {
  const { requestZun: appZun, isSponsored, state } = request;
  const { signDigest } = useWallet();
  const { trackEvent } = useAnalytics();
  const simulate = useSimulateCreateSignedKeyRequest();
  const approve = useApproveSignedKeyRequest();
  const payZints = usePayZintsAndConnectApp();
  const invalidateRequest = useInvalidateSignedKeyRequest();
  const [failure, setFailure] = useState<KeyFailure>();
  // Shared by the simulation, the approval and the zints payment, so all three act on the same
  // request and sign with the same wallet.
  const approver = { token, signDigest };

  const onError = (error: unknown, step: PaymentStep) => {
    const next = failureOf(error);
    const { reason } = next;
    setFailure(next);
    // The approval may have gone through although its response didn't arrive.
    void invalidateRequest({ token });
    // An unknown failure is also tracked as an error with the original as its cause; known reasons
    // go to analytics alone.
    if (reason === 'unknown') {
      trackEvent(MobileAmpEvent.ConnectAppFailed, { appZun });
      const verb = step === 'store' ? 'simulate' : 'complete';
      trackError(new Error(`Failed to ${verb} signed key request`, { cause: error }));
    } else if (next.reason === 'transaction_would_revert' && step !== 'store') {
      trackEvent(MobileAmpEvent.ConnectAppFailed, {
        appZun,
        reason,
        message: describeRevert(next.revertName),
      });
    } else {
      trackEvent(MobileAmpEvent.ConnectAppFailed, { appZun, reason });
    }
  };

  // An approved request already counts as applied, although it isn't completed yet.
  const payment = useKeyPayment({
    type: 'create-onchain-signer',
    isSponsored,
    isApplied: state === 'approved' || state === 'completed',
    simulate: () => {
      trackEvent(MobileAmpEvent.SlideAndSimulateCreateSigner, { appZun });
      return simulate(approver);
    },
    submit: () => {
      trackEvent(MobileAmpEvent.ApproveConnectApp, { appZun });
      return approve({ ...approver, paymentMethod: { type: isSponsored ? 'sponsored' : 'iap' } });
    },
    mayHavePaidZints: () => mayHavePaidToConnect(token),
    submitWithZints: async zintsOfferingToken => {
      // If the simulation rejects, the payment below is never reached.
      await simulate(approver);
      await payZints({ ...approver, zintsOfferingToken });
    },
    onPurchaseSuccess: price =>
      trackEvent(MobileAmpEvent.CreateSignerRequestIAPSuccessful, { price, appZun }),
    onPurchaseFailure: price => {
      trackEvent(MobileAmpEvent.CreateSignerRequestIAPFailed, { price, appZun });
      // Set directly, because this callback receives a price and no error that failureOf could
      // turn into a reason.
      setFailure({ reason: 'payment_failed' });
    },
    onError,
  });
  return { payment, failure };
};
