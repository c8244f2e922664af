import { useEffect, useEffectEvent, useState } from 'react';
import { useInAppPurchases } from './InAppPurchases';
import type { PurchaseRequest } from './purchaseFlow';

/** `unconfirmed`: it may have been paid for; buying the product again finishes it without a second charge. */
export type PurchaseOutcome = 'succeeded' | 'failed' | 'unconfirmed';

/** The provider's outcome is shared by the whole app. This reports it only for a purchase that the caller started. */
export const useOwnPurchase = (onEnd: (outcome: PurchaseOutcome) => unknown) => {
  const purchases = useInAppPurchases();
  const [isWaiting, setIsWaiting] = useState(false);

  const end = useEffectEvent(() => {
    const { requestedPurchaseSucceeded, requestedPurchaseFailed, resetPurchaseState } = purchases;
    setIsWaiting(false);
    resetPurchaseState();
    if (requestedPurchaseSucceeded) onEnd('succeeded');
    else onEnd(requestedPurchaseFailed ? 'failed' : 'unconfirmed');
  });
  const hasEnded = isWaiting && !purchases.isPurchaseUnderWay;
  useEffect(() => {
    if (hasEnded) end();
  }, [hasEnded]);

  return {
    isWaiting,
    /** Resolves once the store has the purchase; rejects if it can't be started. */
    purchase: async (request: PurchaseRequest) => {
      await purchases.purchase(request);
      setIsWaiting(true);
    },
  };
};
