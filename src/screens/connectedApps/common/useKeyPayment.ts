import { usePrefetchQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { forgetKeyPayment, hasKeyPayment, reviewPayment, unconfirmedText } from '@/account/purchaseFlow';
import { useOwnPurchase } from '@/account/useOwnPurchase';
import { useWallet } from '@/account/Wallet';
import { useFamilyTools } from '@/api/cache/family';
import { buildOfferingFetcher, buildOfferingKey, useOffering } from '@/api/purchases/offering';
import { useNonSuspenseProductCatalog } from '@/api/purchases/productCatalog';
import type { ZintsPricedTransactionType } from '@/api/records/Offering';
import {
  buildZintsOfferingFetcher,
  buildZintsOfferingKey,
  useZintsOffering,
} from '@/api/zints/zintsOffering';
import { useRootToast } from '@/components/toasts/useRootToast';
import { InAppPurchaseError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useAsyncFlag } from '@/utilities/hooks';

/** `store` is the simulation and the start of the purchase; `submit` and `zints` change the key. */
export type PaymentStep = 'store' | 'submit' | 'zints';

export type KeyChange = {
  type: ZintsPricedTransactionType;
  /** The app pays the fees. */
  isSponsored?: boolean;
  /** The backend's record shows the change. */
  isApplied: boolean;
  /** Runs before a store purchase, so that nobody pays for a transaction that would fail. */
  simulate: () => Promise<unknown>;
  /** Signs and sends the change, without a payment of its own. */
  submit: () => Promise<unknown>;
  submitWithZints: (offeringToken: string) => Promise<unknown>;
  /** The response to a payment in zints was lost. Sending it again charges nothing if it was taken. */
  mayHavePaidZints: () => boolean;
  onPurchaseSuccess: (price: string | undefined) => void;
  onPurchaseFailure: (price: string | undefined) => void;
  onError: (error: unknown, step: PaymentStep) => void;
};

/** Starts both price requests. Call it before the screen suspends on its own data, so that all load at once. */
export const usePrefetchKeyPrices = (onchainTransactionType: ZintsPricedTransactionType) => {
  const tools = useFamilyTools();
  const action = { onchainTransactionType };
  usePrefetchQuery({ queryKey: buildOfferingKey(action), queryFn: buildOfferingFetcher(tools, action) });
  usePrefetchQuery({
    queryKey: buildZintsOfferingKey(action),
    queryFn: buildZintsOfferingFetcher(tools, action),
  });
};

const useKeyPrices = (onchainTransactionType: ZintsPricedTransactionType) => {
  const { productId } = useOffering({ onchainTransactionType }).data.offering;
  const { offering } = useZintsOffering({ onchainTransactionType }).data;
  // The store's prices need the catalogue, which may have failed to load at launch.
  useNonSuspenseProductCatalog();
  const { getAvailableOffering, inAppPurchasingIsEnabled } = useInAppPurchases();
  return {
    productId,
    product: inAppPurchasingIsEnabled ? getAvailableOffering({ productId }) : undefined,
    zints: offering?.offeringToken ? { amount: offering.amount, token: offering.offeringToken } : undefined,
  };
};

/** Submits a change that a store purchase has paid for. The payment is kept until the backend has used it. */
const submitPaid = async ({ type, submit, simulate }: KeyChange, address: string | undefined) => {
  try {
    await submit();
  } catch (error) {
    await reviewPayment(error, { type, address, simulate });
    throw error;
  }
  await forgetKeyPayment(type, address);
};

export type KeyPayment = ReturnType<typeof useKeyPayment>;

/** Pays for adding or removing an app key. Nothing is signed or bought before `confirm` is called. */
export const useKeyPayment = (change: KeyChange) => {
  const { type, isSponsored = false, isApplied } = change;
  const { productId, product, zints } = useKeyPrices(type);
  const { findUnrecordedPurchase } = useInAppPurchases();
  const { address } = useWallet();
  const toast = useRootToast();
  const [prefersStore, setPrefersStore] = useState(false);
  const [failureCount, setFailureCount] = useState(0);
  const [isDone, setIsDone] = useState(false);
  const isPaid = useAsyncFlag(() => hasKeyPayment(type, address), String(failureCount));
  const mayHavePaidZints = useAsyncFlag(async () => change.mayHavePaidZints(), String(failureCount));
  const countFailure = () => setFailureCount(count => count + 1);
  const fail = (step: PaymentStep) => (error: unknown) => {
    countFailure();
    change.onError(error, step);
  };

  const runStep = (step: PaymentStep, run: () => Promise<unknown>) =>
    run().then(() => setIsDone(step !== 'store'), fail(step));

  const [hasRedeemed, setHasRedeemed] = useState(false);
  const redeem = useAsyncAction(() => {
    setHasRedeemed(true);
    return runStep('submit', () => submitPaid(change, address));
  });
  // If the response was lost, only the record tells that the payment has been used.
  useEffect(() => {
    if (hasRedeemed && isApplied) forgetKeyPayment(type, address).catch(trackError);
  }, [hasRedeemed, isApplied, type, address]);

  const { purchase, isWaiting } = useOwnPurchase(outcome => {
    if (outcome === 'succeeded') {
      change.onPurchaseSuccess(product?.localizedPrice);
      toast.show('Purchase successful, starting onchain transaction.', { placement: 'top' });
      void redeem.run();
      return;
    }
    toast.show(outcome === 'failed' ? 'Failed to purchase.' : unconfirmedText, { placement: 'top' });
    countFailure();
    if (outcome === 'unconfirmed') return;
    trackError(new InAppPurchaseError({ productId: product?.productId }));
    change.onPurchaseFailure(product?.localizedPrice);
  });

  // A payment of unknown outcome is repeated in the same way: the other one would charge again.
  const usesZints = mayHavePaidZints || (!!zints && !prefersStore);
  const pay = async () => {
    if (isSponsored) return runStep('submit', change.submit);
    if (await hasKeyPayment(type, address)) return redeem.run();
    // Another screen has used the payment. The swipe named no price, so it must show one before it charges.
    if (isPaid) return countFailure();
    // Also while the store's products are still loading. If the store can't tell, zints might pay a second time.
    const paidId = await findUnrecordedPurchase([productId]);
    if (usesZints && !paidId) return runStep('zints', () => change.submitWithZints(zints?.token ?? ''));
    if (!product && !paidId) return runStep('submit', change.submit);
    return runStep('store', async () => {
      await change.simulate();
      await purchase({ onchainTransactionType: type, productId });
    });
  };
  const swipe = useAsyncAction(pay, { onError: fail('store') });

  const paidWay = usesZints ? ('zints' as const) : ('store' as const);
  return {
    /** `covered`: by the app, or by an earlier payment whose change failed. */
    way: isSponsored || isPaid || (mayHavePaidZints && !zints) ? ('covered' as const) : paidWay,
    canChangeWay: !mayHavePaidZints,
    zintsPrice: zints?.amount,
    storePrice: product?.localizedPrice,
    isBusy: swipe.isBusy || isWaiting || redeem.isBusy || isDone,
    failureCount,
    setPrefersStore,
    confirm: swipe.run,
  };
};
