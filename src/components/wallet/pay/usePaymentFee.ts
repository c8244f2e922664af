import { useEffect, useState } from 'react';
import type { Address } from 'viem';
import { useGuardedRise } from '@/components/buttons/useTapGuard';
import { trackError } from '@/errors/trackError';
import { useEstimateGasQuery } from '@/wallet/fees/useEstimateGasQuery';
import { paidToken, usdcTransfer } from '@/wallet/pay/usdc';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';

type Transfer = Awaited<ReturnType<typeof usdcTransfer>>;

/** Larger amounts take a little more gas than the smallest, which the highest zun makes up for. */
const sample = { units: 1n, payerZun: Number.MAX_SAFE_INTEGER };

/** The fee of a payment. Undefined for a wallet app, which shows its own. */
export const usePaymentFee = (payer: Address, recipient: string) => {
  const isOwnWallet = usePreferredWallet().type === 'brimlark';
  const [transfer, setTransfer] = useState<Transfer>();
  useEffect(() => {
    usdcTransfer({ recipient, ...sample }).then(setTransfer, trackError);
  }, [recipient]);
  const fee = useEstimateGasQuery({
    chainId: paidToken.chainId,
    account: payer,
    ...transfer,
    enabled: isOwnWallet && !!transfer,
  });
  useGuardedRise(fee.estimatedFeeEth);
  return isOwnWallet ? fee : undefined;
};
