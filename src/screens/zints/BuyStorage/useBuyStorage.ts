import { useEffect, useEffectEvent, useState } from 'react';
import { Platform } from 'react-native';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { findPaidStorage } from '@/account/purchaseFlow';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSimulateRentStorage } from '@/api/purchases/storage';
import type { RentStorageOffering } from '@/api/records/Storage';
import { useRootToast } from '@/components/toasts/useRootToast';
import { InAppPurchaseError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useDevice } from '@/state/Device';

export type PricedOffering = RentStorageOffering & { price: string };

/** Pays for the offering in the store, then opens the screen that rents it. */
export const useBuyStorage = (selected: PricedOffering | undefined) => {
  const purchases = useInAppPurchases();
  const simulateRentStorage = useSimulateRentStorage();
  const navigateAfterWork = useNavigateAfterWork();
  const { getAddress } = useWallet();
  const { trackEvent } = useAnalytics();
  const { deviceId } = useDevice().device;
  const toast = useRootToast();
  // Set once the store has this screen's purchase: any other outcome belongs to another screen.
  const [started, setStarted] = useState<PricedOffering>();

  const rent = (paid: { productPurchaseTrackingId: string; units: number }) =>
    navigateAfterWork(({ navigate }) => navigate('StorageTransaction', paid));

  const start = useAsyncAction(
    async () => {
      if (!selected) return;
      const { units, price, sku } = selected;
      trackEvent(MobileAmpEvent.ClickStoragePurchase, { units, price });
      const paid = await findPaidStorage(getAddress());
      if (paid) {
        await rent(paid);
        return;
      }
      await simulateRentStorage({ units });
      const type = 'rent-storage';
      const metadata = {
        type,
        content: { units },
        deviceId,
        devicePlatform: Platform.OS === 'ios' ? 'ios' : 'android',
      };
      await purchases.purchase({ onchainTransactionType: type, productId: sku.productId, metadata, units });
      setStarted(selected);
    },
    {
      onError: error => {
        trackError(error);
        trackEvent(MobileAmpEvent.RegisterIAPFail, { units: selected?.units });
      },
    },
  );

  const finish = useEffectEvent(({ units, sku }: PricedOffering) => {
    const productPurchaseTrackingId = purchases.requestedPurchaseTrackingId;
    if (productPurchaseTrackingId) {
      trackEvent(MobileAmpEvent.StoragePurchaseIAPSuccess, { units });
      void rent({ productPurchaseTrackingId, units });
    } else {
      trackError(new InAppPurchaseError({ productId: sku.productId }));
      trackEvent(MobileAmpEvent.StoragePurchaseIAPFail, { units });
      toast.show('Failed to purchase. Please try again, later.', { placement: 'top' });
    }
    setStarted(undefined);
    purchases.resetPurchaseState();
  });
  const hasEnded =
    purchases.requestedPurchaseSucceeded ||
    purchases.requestedPurchaseFailed ||
    purchases.requestedPurchaseUnconfirmed;
  useEffect(() => {
    if (started && hasEnded) finish(started);
  }, [started, hasEnded]);

  return { buy: start.run, isSubmitting: start.isBusy || !!started };
};
