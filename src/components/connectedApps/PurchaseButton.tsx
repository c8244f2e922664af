/*
 * Starts a store purchase on a press and reports how it ended. The outcome arrives through the
 * callback given to `useOwnPurchase`, not through the result of `purchase`, and picks its text
 * from `outcomeTexts`.
 */
import { unconfirmedText } from '@/account/purchaseFlow';
import { useOwnPurchase } from '@/account/useOwnPurchase';
import type { OnchainTransactionType } from '@/api/records/Offering';
import { Button } from '@/components/buttons/Button';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';

type PurchaseButtonProps = {
  onchainTransactionType: OnchainTransactionType;
  productId: string;
  disabled?: boolean;
};

/**
 * Keyed by the outcome names of `useOwnPurchase`; a new outcome needs its text here.
 */
const outcomeTexts = {
  succeeded: 'Purchase successful',
  failed: 'Purchase failed.',
  unconfirmed: unconfirmedText,
};

/** Buys a store product and shows the outcome in a toast. */
export const PurchaseButton = ({ onchainTransactionType, productId, disabled }: PurchaseButtonProps) => {
  const toast = useRootToast();
  const { purchase, isWaiting } = useOwnPurchase(outcome =>
    toast.show(outcomeTexts[outcome], { placement: 'top' }),
  );
  // Busy while `purchase` itself runs. The button also shows loading during `isWaiting`, which the
  // hook reports on its own.
  const start = useAsyncAction(() => purchase({ onchainTransactionType, productId }));
  return (
    <Button
      title="Purchase"
      variant="inverted"
      size="xs"
      minWidth={sizes.s24}
      loading={start.isBusy || isWaiting}
      disabled={disabled}
      onPress={start.run}
    />
  );
};
