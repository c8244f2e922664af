/*
 * Decides which text, if any, tells that a payment equals an earlier one. The effect builds the
 * transfer for the recipient and units, and that transfer feeds two lookups. Until it resolves,
 * the first lookup gets undefined and the second an empty list.
 */
import { useEffect, useState } from 'react';
import type { Address } from 'viem';
import type { UserRecord } from '@/api/records/UserRecord';
import { trackError } from '@/errors/trackError';
import { base } from '@/wallet/chains';
import { isWithWalletApp } from '@/wallet/handToWalletApp';
import { paidToken, usdcTransfer } from '@/wallet/pay/usdc';
import { partsOf } from '@/wallet/transactions/samePayment';
import { useUnderWayText } from '@/wallet/transactions/underWay';
import { repeatTextOf, usePaymentRepeatText } from '@/wallet/transactions/useRepeatText';
import { paymentOf } from './usePayment';

/** Tells of an equal payment that nobody has seen arrive, or that a wallet app was handed and hasn't answered. */
export const useRepeatedPayment = (payee: UserRecord, account: Address, recipient: string, units: bigint) => {
  const [transfer, setTransfer] = useState<Awaited<ReturnType<typeof usdcTransfer>>>();
  useEffect(() => {
    usdcTransfer({ recipient, units, payerZun: 0 }).then(setTransfer, trackError);
  }, [recipient, units]);
  const listedText = usePaymentRepeatText(paidToken.chainId, transfer);
  const underWayText = useUnderWayText(
    'payment',
    transfer ? partsOf({ ...transfer, account, chain: base }) : [],
  );
  // A payment that is with a wallet app is settled first, whatever the lookups found. Otherwise
  // `??` moves on to the under-way text only when the listed text is null or undefined.
  return isWithWalletApp(paymentOf(payee, units)) ? repeatTextOf('payment') : (listedText ?? underWayText);
};
