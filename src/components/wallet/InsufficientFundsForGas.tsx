import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ChainNativeAsset } from '@/api/records/Wallet';
import { useOnMount } from '@/utilities/hooks';
import { ETHER_DECIMALS, formatTokenQuantity } from '@/wallet/tokenAmounts';
import { WalletWarning } from './WalletWarning';

type Props = { feeAsset?: ChainNativeAsset; fee?: bigint; feeShortfall?: bigint; action: string };

const whatIsNeeded = (symbol: string | undefined, shortfall: string | false, fee: string | false) => {
  if (!symbol) return 'gas tokens';
  if (shortfall) return `${shortfall} more ${symbol}`;
  return `${fee || 'more'} ${symbol}`;
};

export const InsufficientFundsForGas = ({ feeAsset, fee, feeShortfall, action }: Props) => {
  const { trackEvent } = useAnalytics();
  const decimals = feeAsset?.decimals ?? ETHER_DECIMALS;
  const format = (quantity: bigint | undefined) =>
    quantity !== undefined && formatTokenQuantity({ quantity, decimals, strategy: 'round' });
  const amounts = { shortfall: format(feeShortfall), fee: format(fee) };

  useOnMount(() => {
    trackEvent(SharedAmpEvent.TransactionPreviewInsufficientFunds, { action, ...amounts });
  });

  return (
    <WalletWarning
      text={`You need ${whatIsNeeded(feeAsset?.symbol, amounts.shortfall, amounts.fee)} to complete this transaction.`}
    />
  );
};
