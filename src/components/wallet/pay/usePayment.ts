import { getLocales } from 'expo-localization';
import { useEffect, useEffectEvent, useState } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import type { UserRecord } from '@/api/records/UserRecord';
import { useCompletePeerToPeerPayment } from '@/api/wallet/payments';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { resolveUsername } from '@/utilities/userNames';
import { base } from '@/wallet/chains';
import { isSurelyUnpaid } from '@/wallet/embedded/nodeErrors';
import type { Fees } from '@/wallet/fees/estimateGas';
import { handToWalletApp } from '@/wallet/handToWalletApp';
import { assertHex } from '@/wallet/hex';
import { formatUnits, readAmount } from '@/wallet/pay/payForm';
import { runningPayment, startPayment } from '@/wallet/pay/runningPayments';
import { paidToken, usdcTransfer } from '@/wallet/pay/usdc';
import { usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import { isUserRejection } from '@/wallet/providerErrors';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { checkLimits } from '@/wallet/transactions/checkLimits';
import { followTransaction, type SentTransaction } from '@/wallet/transactions/followTransaction';
import { refuseIfOld, whyHeldUp } from '@/wallet/transactions/inDoubt';
import { holdPaymentTurns } from '@/wallet/transactions/samePayment';
import { sendListed } from '@/wallet/transactions/sendListed';

/** The embedded wallet finds out whether a payment was sent. Another app may only say that something went wrong. */
const unclearText = 'Your wallet app reported an error. Check there before you pay again.';

const warning = { type: 'danger', duration: 10_000 } as const;

/** What makes a payment the same as another. */
export const paymentOf = ({ zun }: UserRecord, units: bigint) => `usdc:${zun}:${units}`;

type GasLimits = Fees & { gas: bigint };

/** The amount, the transfer and its error. A sheet that opens during a transfer to its payee takes that one up. */
export const usePayment = (payee: UserRecord) => {
  const payer = useCurrentUser_UNSAFE();
  const wallet = usePreferredWallet();
  const isInWalletApp = wallet.type !== 'brimlark';
  const reportPayment = useCompletePeerToPeerPayment();
  const { trackEvent } = useTrackEvent();
  const { close } = useSheet();
  const { getBaseReader } = useEthereumRpc();
  const edits = usePendingTransactionEdits();
  const toast = useRootToast();
  const parties = { payerZun: payer.zun, payeeZun: payee.zun };
  const [transfer, setTransfer] = useState(() => runningPayment(parties));
  const [text, setText] = useState(transfer?.text ?? '');
  const [error, setError] = useState<string>();
  const properties = { targetZun: payee.zun, amount: Number(text), ...paidToken };

  const tellPaid = (transactionHash: string, units: bigint) => {
    trackEvent(SharedAmpEvent.CompletePayUserTransaction, properties);
    reportPayment({ transactionHash, targetZun: payee.zun }).catch(trackError);
    toast.show(`You paid ${resolveUsername(payee)} ${formatUnits(units)}`);
  };

  // "You paid" shows as soon as there is a hash, so it must be taken back if the chain refuses the transfer.
  const follow = async (sent: SentTransaction, units: bigint, isInDoubt?: boolean) => {
    const { status, minedHash } = await followTransaction(await getBaseReader(), sent);
    // The payer knows of a cancellation, but not of a payment from another device that took its place.
    const listed = edits.getPendingTransaction(sent.hash);
    const wasCancelled = !listed || listed.isCancelled;
    await edits.removePendingTransaction(sent.hash);
    // It leaves the list, and nothing else would keep the payer from making it again.
    if (status === 'succeeded' && isInDoubt) tellPaid(minedHash, units);
    if (status === 'succeeded' || (status === 'replaced' && wasCancelled)) return;
    toast.show(`Your payment of ${formatUnits(units)} to ${resolveUsername(payee)} failed`, warning);
  };

  const send = async (recipient: string, units: bigint, limits?: GasLimits) => {
    trackEvent(SharedAmpEvent.ClickPayUserContinueInWallet, properties);
    const confirmedAt = Date.now();
    const from = assertHex(wallet.address);
    const transfer = await usdcTransfer({ recipient, units, payerZun: payer.zun });
    const request = { ...transfer, ...limits };
    if (limits) await checkLimits(await getBaseReader(), from, { ...request, ...limits });
    refuseIfOld(confirmedAt);
    const { hash, nonce, isInDoubt } = await sendListed(
      { ...edits, createWalletClient: wallet.createWalletClient },
      {
        address: from,
        chain: base,
        request,
        metadata: { type: 'send', target: { type: 'user', zun: payee.zun } },
      },
    );
    follow({ ...request, hash, from, nonce }, units, isInDoubt).catch(trackError);
    if (isInDoubt) {
      toast.show(
        "Your payment may have been sent. Check your wallet's activity before you pay again.",
        warning,
      );
      // No error text: the sheet closes, since it would offer "Confirm" again.
      return undefined;
    }
    tellPaid(hash, units);
    return undefined;
  };

  /** Also in the wallet's "Send", where the same payment can be made. */
  const tellUntil = async (outcome: Promise<unknown>, recipient: string, units: bigint) => {
    const transfer = await usdcTransfer({ recipient, units, payerZun: payer.zun });
    holdPaymentTurns({ ...transfer, account: assertHex(wallet.address), chain: base }, outcome);
  };

  const describeFailure = (failure: unknown) => {
    logErrorInDevOnly(failure);
    if (isUserRejection(failure)) return 'Transaction rejected in wallet.';
    const error = failure instanceof Error ? failure.name : 'Error';
    trackEvent(SharedAmpEvent.PayUserTransactionError, { ...properties, error });
    return whyHeldUp(failure) ?? (isInWalletApp && !isSurelyUnpaid(failure) ? unclearText : 'Send failed.');
  };

  /** The limits are those of the fee that was shown. A wallet app sets its own. */
  const pay = (recipient: string, units: bigint, limits?: GasLimits) => {
    if (transfer) return;
    const sendOnce = () => send(recipient, units, limits);
    const start = () => {
      const sending = isInWalletApp ? handToWalletApp(paymentOf(payee, units), sendOnce) : sendOnce();
      const outcome = sending.catch(describeFailure);
      // A wallet app may never answer.
      if (!isInWalletApp) void tellUntil(outcome, recipient, units).catch(trackError);
      return outcome;
    };
    setTransfer(
      startPayment(parties, {
        text,
        isInWalletApp,
        send: start,
        onUnseenFailure: message => toast.show(message, { type: 'danger' }),
      }),
    );
  };

  const settle = useEffectEvent((failure: string | undefined) => {
    // It stays busy after a success, since the button can still be pressed while the sheet slides away.
    if (!failure) return close();
    setError(failure);
    setTransfer(undefined);
  });
  useEffect(() => transfer?.watch(failure => settle(failure)), [transfer]);

  /** What isn't clearly an amount changes nothing. */
  const type = (typed: string) => {
    const decimalMark = getLocales()[0]?.decimalSeparator ?? '.';
    setText(current => readAmount(typed, decimalMark) ?? current);
  };

  return { text, type, error, pay, isBusy: !!transfer };
};

export type Payment = ReturnType<typeof usePayment>;
