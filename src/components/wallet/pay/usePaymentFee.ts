import { useEffect, useState } from 'react';
import type { Address } from 'viem';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useGuardedRise } from '@/components/buttons/useTapGuard';
import { trackError } from '@/errors/trackError';
import { useEstimateGasQuery } from '@/wallet/fees/useEstimateGasQuery';
import { paidToken, usdcTransfer } from '@/wallet/pay/usdc';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';

type Transfer = Awaited<ReturnType<typeof usdcTransfer>>;

/** Each amount takes the same gas. */
const sampleUnits = 1n;

/** The highest fee of a payment. Undefined for a wallet app, which shows its own. */
export const usePaymentFee = (payer: Address, recipient: string) => {
  const { zun: payerZun } = useCurrentUser_UNSAFE();
  const isOwnWallet = usePreferredWallet().type === 'brimlark';
  const [transfer, setTransfer] = useState<Transfer>();
  useEffect(() => {
    usdcTransfer({ recipient, units: sampleUnits, payerZun }).then(setTransfer, trackError);
  }, [recipient, payerZun]);
  const fee = useEstimateGasQuery({
    chainId: paidToken.chainId,
    account: payer,
    ...transfer,
    enabled: isOwnWallet && !!transfer,
  });
  useGuardedRise(fee.estimatedFeeEth);
  return isOwnWallet ? fee : undefined;
};
