import { useEffect, useEffectEvent, useRef } from 'react';
import { type Offering, useInAppPurchases } from '@/account/InAppPurchases';
import { unconfirmedText } from '@/account/purchaseFlow';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getFirstApiErrorBody, isHandledFetchError } from '@/api/client/apiErrors';
import { useSimulateRegisterZun } from '@/api/onboarding/registration';
import { useStepAction } from '@/components/onboarding/useStepAction';
import { useRootToast } from '@/components/toasts/useRootToast';
import { describeRemedy } from '@/errors/describeRemedy';
import { InAppPurchaseError, InAppPurchaseNoOfferingFoundError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { paidRegistrationKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import type { ZunRegistration } from './useOnboardingRegisterZun';

/** Buys the registration in the phone's store, then registers. */
export const usePayAndRegister = ({
  offering,
  registration: { startZunRegistration, awaitZunRegistration },
}: {
  offering?: Offering;
  registration: ZunRegistration;
}) => {
  const { getAddress, signMessage, signDigest } = useWallet();
  const simulateRegisterZun = useSimulateRegisterZun();
  const purchases = useInAppPurchases();
  const { requestedPurchaseSucceeded, requestedPurchaseFailed, requestedPurchaseUnconfirmed } = purchases;
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const isFailureShown = useRef(false);
  const price = offering?.localizedPrice;

  const showFailure = (text = 'Failed to purchase. Please try again.') => {
    if (isFailureShown.current) return;
    isFailureShown.current = true;
    toast.show(text, { type: 'danger', placement: 'top' });
  };

  const isRegisteredAlready = async () => {
    try {
      await simulateRegisterZun({ signMessage, signDigest });
    } catch (error) {
      // Without a response nobody knows, and an account that exists must not be paid for.
      if (!isHandledFetchError(error)) throw error;
      return getFirstApiErrorBody(error)?.reason === 'zun_already_registered';
    }
    return false;
  };

  /** True when the store has the purchase; its outcome then releases the button. */
  const beginPurchase = async () => {
    if (!offering) throw new InAppPurchaseNoOfferingFoundError();
    trackEvent(MobileAmpEvent.ClickPayAndRegister, { price, iapDebugData: purchases.iapDebugData });
    isFailureShown.current = false;
    if (await isRegisteredAlready()) {
      void awaitZunRegistration();
      return false;
    }
    // An earlier visit's payment has ended meanwhile.
    if (storage.getBoolean(paidRegistrationKey(getAddress()))) return false;
    await purchases.purchase({ onchainTransactionType: 'register', productId: offering.productId });
    return true;
  };

  const payment = useStepAction(beginPurchase, {
    onError: error => {
      trackError(error);
      trackEvent(MobileAmpEvent.RegisterIAPFail, { price, iapDebugData: purchases.iapDebugData });
      showFailure(describeRemedy(error));
      purchases.resetPurchaseState();
    },
  });

  const followOutcome = useEffectEvent(() => {
    // The outcome may be of a purchase from an earlier visit, or even by another account.
    if (!offering || !payment.isBusy) return;
    if (requestedPurchaseFailed) {
      trackError(new InAppPurchaseError({ productId: offering.productId }));
      trackEvent(MobileAmpEvent.RegisterIAPFail, { price });
      showFailure();
    } else if (requestedPurchaseSucceeded) {
      trackEvent(MobileAmpEvent.RegisterIAPSuccess, { price });
      void startZunRegistration();
    } else if (requestedPurchaseUnconfirmed) {
      // The purchase stays unfinished in the store, so the next press resumes it without charging again.
      showFailure(unconfirmedText);
      payment.release();
      return;
    } else return;
    payment.release();
    purchases.resetPurchaseState();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once for each outcome
  useEffect(
    () => followOutcome(),
    [requestedPurchaseSucceeded, requestedPurchaseFailed, requestedPurchaseUnconfirmed],
  );

  return { payAndRegister: payment.run, isConfirming: payment.isBusy };
};
