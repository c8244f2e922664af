import { useEffect, useState } from 'react';
import { trackError } from '@/errors/trackError';
import { paidToken, usdcTransfer } from '@/wallet/pay/usdc';
import { usePaymentRepeatText } from '@/wallet/transactions/useRepeatText';

/** Tells of an equal payment that nobody has seen arrive. */
export const useRepeatedPayment = (recipient: string, units: bigint) => {
  const [transfer, setTransfer] = useState<Awaited<ReturnType<typeof usdcTransfer>>>();
  useEffect(() => {
    usdcTransfer({ recipient, units, payerZun: 0 }).then(setTransfer, trackError);
  }, [recipient, units]);
  return usePaymentRepeatText(paidToken.chainId, transfer);
};
