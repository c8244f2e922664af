import { useEffect, useEffectEvent, useState } from 'react';
import type { Hex } from 'viem';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import type { UserRecord } from '@/api/records/UserRecord';
import { useCompletePeerToPeerPayment } from '@/api/wallet/payments';
import { useBottomSheetModal } from '@/components/sheets/useBottomSheetModal';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { resolveUsername } from '@/utilities/userNames';
import { assertHex } from '@/wallet/hex';
import { filterAmount, formatUnits } from '@/wallet/pay/payForm';
import { runningPayment, startPayment } from '@/wallet/pay/runningPayments';
import { paidToken, transferUsdc } from '@/wallet/pay/usdc';
import { isUserRejection } from '@/wallet/providerErrors';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { followTransaction } from '@/wallet/transactions/followTransaction';
import { findDoubt } from '@/wallet/transactions/inDoubt';

const warning = { type: 'danger', duration: 10_000 } as const;

/** The amount, the transfer and its error. A sheet that opens during a transfer to its payee takes that one up. */
export const usePayment = (payee: UserRecord) => {
  const payer = useCurrentUser_UNSAFE();
  const wallet = usePreferredWallet();
  const reportPayment = useCompletePeerToPeerPayment();
  const { trackEvent } = useTrackEvent();
  const { dismiss } = useBottomSheetModal();
  const { getBaseReader } = useEthereumRpc();
  const toast = useRootToast();
  const parties = { payerZun: payer.zun, payeeZun: payee.zun };
  const [transfer, setTransfer] = useState(() => runningPayment(parties));
  const [text, setText] = useState(transfer?.text ?? '');
  const [error, setError] = useState<string>();
  const properties = { targetZun: payee.zun, amount: Number(text), ...paidToken };

  // "You paid" shows as soon as there is a hash, so it must be taken back if the chain refuses the transfer.
  const warnIfReverted = async (hash: Hex, units: bigint) => {
    const { status } = await followTransaction(await getBaseReader(), {
      hash,
      from: assertHex(wallet.address),
    });
    if (status !== 'reverted') return;
    toast.show(`Your payment of ${formatUnits(units)} to ${resolveUsername(payee)} failed`, warning);
  };

  const send = async (recipient: string, units: bigint) => {
    trackEvent(SharedAmpEvent.ClickPayUserContinueInWallet, properties);
    const transactionHash = await transferUsdc(wallet, { recipient, units, payerZun: payer.zun });
    trackEvent(SharedAmpEvent.CompletePayUserTransaction, properties);
    reportPayment({ transactionHash, targetZun: payee.zun }).catch(trackError);
    toast.show(`You paid ${resolveUsername(payee)} ${formatUnits(units)}`);
    warnIfReverted(transactionHash, units).catch(trackError);
    return undefined;
  };

  const describeFailure = (failure: unknown) => {
    logErrorInDevOnly(failure);
    const isRejected = isUserRejection(failure);
    const name = failure instanceof Error ? failure.name : 'Error';
    if (!isRejected) trackEvent(SharedAmpEvent.PayUserTransactionError, { ...properties, error: name });
    if (findDoubt(failure)) {
      toast.show(
        "Your payment may have been sent. Check your wallet's activity before you pay again.",
        warning,
      );
      // No error text: the sheet closes, since it would offer "Confirm" again.
      return undefined;
    }
    return isRejected ? 'Transaction rejected in wallet.' : 'Send failed.';
  };

  const pay = (recipient: string, units: bigint) => {
    if (transfer) return;
    setTransfer(
      startPayment(parties, {
        text,
        isInWalletApp: wallet.type !== 'brimlark',
        send: () => send(recipient, units).catch(describeFailure),
        onUnseenFailure: message => toast.show(message, { type: 'danger' }),
      }),
    );
  };

  const settle = useEffectEvent((failure: string | undefined) => {
    // It stays busy after a success, since the button can still be pressed while the sheet slides away.
    if (!failure) return dismiss();
    setError(failure);
    setTransfer(undefined);
  });
  useEffect(() => transfer?.watch(failure => settle(failure)), [transfer]);

  return { text, type: (typed: string) => setText(filterAmount(typed)), error, pay, isBusy: !!transfer };
};

export type Payment = ReturnType<typeof usePayment>;
