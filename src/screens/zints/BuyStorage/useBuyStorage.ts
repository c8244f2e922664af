/*
 * Takes a storage purchase from the button press to the screen that rents it. The action first
 * looks for storage already paid for and goes straight on with that; otherwise it simulates the
 * rental and starts the store purchase, whose outcome arrives in the useOwnPurchase callback. A
 * success is held in state until the navigation goes through, so that the payment isn't dropped
 * while another screen is open. Failures end in an error report, an analytics event and a toast.
 */
import { useState } from 'react';
import { Platform } from 'react-native';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { findPaidStorage, unconfirmedText } from '@/account/purchaseFlow';
import { useOwnPurchase } from '@/account/useOwnPurchase';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { runningRental, useSimulateRentStorage } from '@/api/purchases/storage';
import type { RentStorageOffering } from '@/api/records/Storage';
import { useRootToast } from '@/components/toasts/useRootToast';
import { InAppPurchaseError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useOnFocus } from '@/routing/useOnFocus';
import { useDevice } from '@/state/Device';

export type PricedOffering = RentStorageOffering & { price: string };

type PaidStorage = { productPurchaseTrackingId: string; units: number };

/** Pays for the selected offering in the store, then opens the screen that rents it. */
export const useBuyStorage = (offerings: PricedOffering[], selected: PricedOffering | undefined) => {
  const { requestedPurchaseTrackingId: productPurchaseTrackingId, findUnrecordedPurchase } =
    useInAppPurchases();
  const simulateRentStorage = useSimulateRentStorage();
  const navigateAfterWork = useNavigateAfterWork();
  const { getAddress } = useWallet();
  const { trackEvent } = useAnalytics();
  const { deviceId } = useDevice().device;
  const toast = useRootToast();
  const [bought, setBought] = useState<PricedOffering>();
  const [paid, setPaid] = useState<PaidStorage>();

  const showFailure = (text = 'Failed to purchase. Please try again, later.') =>
    toast.show(text, { placement: 'top' });
  const rent = async (storage: PaidStorage) => {
    // The payment is cleared once the navigation reports success. Until then paid stays set, and a
    // later focus can try again.
    if (await navigateAfterWork(({ navigate }) => navigate('StorageTransaction', storage)))
      setPaid(undefined);
  };
  // A link may have opened another screen during the payment: the purchase goes on once the buyer is back.
  useOnFocus(() => {
    if (paid) void rent(paid);
  }, paid?.productPurchaseTrackingId);

  const { purchase, isWaiting } = useOwnPurchase(outcome => {
    // Without an offering set by start there is nothing here to finish.
    if (!bought) return;
    const { units, sku } = bought;
    // The rental screen needs the tracking id, so an outcome without one is handled as a failure.
    if (productPurchaseTrackingId) {
      trackEvent(MobileAmpEvent.StoragePurchaseIAPSuccess, { units });
      setPaid({ productPurchaseTrackingId, units });
    } else {
      trackError(new InAppPurchaseError({ productId: sku.productId }));
      trackEvent(MobileAmpEvent.StoragePurchaseIAPFail, { units });
      // Passing undefined selects the default text of showFailure.
      showFailure(outcome === 'unconfirmed' ? unconfirmedText : undefined);
    }
  });

  const start = useAsyncAction(
    async () => {
      if (!selected) return;
      trackEvent(MobileAmpEvent.ClickStoragePurchase, { units: selected.units, price: selected.price });
      const running = runningRental().find()?.rental;
      // Another amount is meant as another purchase.
      const isSame = running?.units === selected.units;
      // A payment on record wins whatever amount is selected. A running rental counts only if the
      // amounts match: one for 2 units is resumed when 2 is selected, but not when 3 is.
      const paidBefore = (await findPaidStorage(getAddress())) ?? (isSame ? running : undefined);
      if (paidBefore) {
        await rent(paidBefore);
        return;
      }
      // What an earlier attempt has paid for comes first, or it would be lost.
      const paidId = await findUnrecordedPurchase(offerings.map(({ sku }) => sku.productId));
      // An unrecorded purchase of 1 unit replaces a selection of 3. If none is found, or it isn't
      // among the offerings, the selection stands.
      const offering = offerings.find(({ sku }) => sku.productId === paidId) ?? selected;
      const { units, sku } = offering;
      // Comes before the store is asked for money: if the simulation rejects, the action stops
      // here and nothing is charged.
      await simulateRentStorage({ units });
      const type = 'rent-storage';
      const metadata = {
        type,
        content: { units },
        deviceId,
        devicePlatform: Platform.OS === 'ios' ? 'ios' : 'android',
      };
      // Set before the purchase starts, since the outcome callback returns early without it and
      // takes the units from it.
      setBought(offering);
      await purchase({ onchainTransactionType: type, productId: sku.productId, metadata, units });
    },
    {
      onError: error => {
        trackError(error);
        trackEvent(MobileAmpEvent.RegisterIAPFail, { units: selected?.units });
        showFailure();
      },
    },
  );

  // Either flag keeps the button disabled, so a second press can't start another purchase in the
  // meantime.
  return { buy: start.run, isSubmitting: start.isBusy || isWaiting };
};
