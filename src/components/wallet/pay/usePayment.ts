import { useState } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import type { UserRecord } from '@/api/records/UserRecord';
import { useCompletePeerToPeerPayment } from '@/api/wallet/payments';
import { useBottomSheetModal } from '@/components/sheets/useBottomSheetModal';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useIsMounted } from '@/utilities/hooks';
import { resolveUsername } from '@/utilities/userNames';
import { filterAmount, formatUnits } from '@/wallet/pay/payForm';
import { paidToken, transferUsdc } from '@/wallet/pay/usdc';
import { isUserRejection } from '@/wallet/providerErrors';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';
import { findDoubt } from '@/wallet/transactions/inDoubt';

/** The amount, the transfer and its error. They last as long as the sheet, whichever view it shows. */
export const usePayment = (payee: UserRecord) => {
  const payer = useCurrentUser_UNSAFE();
  const wallet = usePreferredWallet();
  const reportPayment = useCompletePeerToPeerPayment();
  const { trackEvent } = useTrackEvent();
  const { dismiss } = useBottomSheetModal();
  const toast = useRootToast();
  const isMounted = useIsMounted();
  const [text, setText] = useState('');
  const [error, setError] = useState<string>();
  const properties = { targetZun: payee.zun, amount: Number(text), ...paidToken };

  const send = async (recipient: string, units: bigint) => {
    trackEvent(SharedAmpEvent.ClickPayUserContinueInWallet, properties);
    const transactionHash = await transferUsdc(wallet, { recipient, units, payerZun: payer.zun });
    trackEvent(SharedAmpEvent.CompletePayUserTransaction, properties);
    reportPayment({ transactionHash, targetZun: payee.zun }).catch(trackError);
    dismiss();
    toast.show(`You paid ${resolveUsername(payee)} ${formatUnits(units)}`);
  };

  const onError = (failure: unknown) => {
    logErrorInDevOnly(failure);
    const isRejected = isUserRejection(failure);
    const name = failure instanceof Error ? failure.name : 'Error';
    if (!isRejected) trackEvent(SharedAmpEvent.PayUserTransactionError, { ...properties, error: name });
    if (findDoubt(failure)) {
      // The sheet would offer "Confirm" again.
      if (isMounted()) dismiss();
      toast.show("Your payment may have been sent. Check your wallet's activity before you pay again.", {
        type: 'danger',
        duration: 10_000,
      });
      return;
    }
    const message = isRejected ? 'Transaction rejected in wallet.' : 'Send failed.';
    if (isMounted()) setError(message);
    else toast.show(message, { type: 'danger' });
  };

  // It stays busy after a success, since the button can still be pressed while the sheet slides away.
  const { run: pay, isBusy } = useAsyncAction(send, { onError, staysBusyIf: () => true });

  return { text, type: (typed: string) => setText(filterAmount(typed)), error, pay, isBusy };
};

export type Payment = ReturnType<typeof usePayment>;
