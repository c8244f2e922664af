import { useHasLasted } from '@/utilities/hooks';
import type { FeeView } from '@/wallet/fees/feeView';
import { InsufficientFundsForGas } from './InsufficientFundsForGas';
import { WalletWarning } from './WalletWarning';

/** How long a chain may take to answer before the page says that it waits, in milliseconds. */
const usualWait = 5000;

/** Says why a payment can't be confirmed. */
export const FeeWarning = ({ fee, action }: { fee: FeeView; action: string }) => {
  const { limits, insufficientFunds, wouldFail } = fee;
  const isOverdue = useHasLasted(!limits && !insufficientFunds && !wouldFail, usualWait);
  if (insufficientFunds)
    return (
      <InsufficientFundsForGas
        fee={fee.estimatedFee}
        feeShortfall={fee.estimatedFeeShortfall}
        feeAsset={fee.nativeAsset}
        action={action}
      />
    );
  if (wouldFail) return <WalletWarning text="This payment would fail, so it can't be sent." />;
  return isOverdue && <WalletWarning text="This can be confirmed as soon as its fee is known." />;
};
