import { useEffect, useState } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { trackError } from '@/errors/trackError';
import { isWithWalletApp } from '@/wallet/handToWalletApp';
import { paidToken, usdcTransfer } from '@/wallet/pay/usdc';
import { useUnderWayText } from '@/wallet/transactions/underWay';
import { repeatTextOf, usePaymentRepeatText } from '@/wallet/transactions/useRepeatText';
import { paymentOf } from './usePayment';

/** Tells of an equal payment that nobody has seen arrive, or that a wallet app was handed and hasn't answered. */
export const useRepeatedPayment = (payee: UserRecord, recipient: string, units: bigint) => {
  const [transfer, setTransfer] = useState<Awaited<ReturnType<typeof usdcTransfer>>>();
  useEffect(() => {
    usdcTransfer({ recipient, units, payerZun: 0 }).then(setTransfer, trackError);
  }, [recipient, units]);
  const listedText = usePaymentRepeatText(paidToken.chainId, transfer);
  const payment = paymentOf(payee, units);
  const underWayText = useUnderWayText('payment', [payment]);
  return isWithWalletApp(payment) ? repeatTextOf('payment') : (listedText ?? underWayText);
};
