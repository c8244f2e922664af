/*
 * Takes one resolved transaction through its warnings and preview to the wallet, and tells the run
 * how it ended. `transactionView` derives the current screen from the resolved transaction, the
 * wallet's outcome and whether the user has continued past a warning. `useWalletRequest` does the
 * asking: `confirm` starts `ask` and shares its promise with the run, and the outcome that `ask`
 * stores changes the screen. Some transactions skip the preview, and an effect confirms those
 * without a press.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useReportFrameTransaction } from '@/api/miniApps/olderFrames';
import type { ResolvedTransaction } from '@/api/records/FrameTransaction';
import { logErrorInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { awaitPageReport } from '@/miniapps/bridge/usePageHandle';
import type { TransactionRun } from '@/miniapps/olderFrames/transactionRun';
import {
  chainIdOf,
  handToWallet,
  transactionView,
  type WalletOutcome,
} from '@/miniapps/olderFrames/transactionView';
import { useIsMounted, useOnMount } from '@/utilities/hooks';
import { useConnectedWallet } from '@/wallet/ConnectedWallet';
import { findChainById } from '@/wallet/chains';
import { isOutsideWalletType } from '@/wallet/configs';
import { handToWalletApp, isWithWalletApp } from '@/wallet/handToWalletApp';
import { repeatTextOf, signatureRepeatText } from '@/wallet/transactions/useRepeatText';
import { TransactionSuccessBottomSheet, WalletErrorBottomSheet } from './outcomeViews';
import { Progress } from './parts';
import { TransactionPreview, TransactionScanErrors, TransactionScanWarning } from './scanViews';

type SheetProps = {
  run: TransactionRun;
  resolvedTransaction: ResolvedTransaction;
  address: string;
  /** The transaction is being resolved again, perhaps for another account. */
  isStale: boolean;
  /**
   * Starts another attempt in the parent. This sheet stays mounted meanwhile, with `isStale` set
   * until the new result arrives.
   */
  resimulate: () => void;
  onClose: () => void;
};

/**
 * Gives a thrown error the same shape as a failure that the wallet reports, so `ask` handles both
 * in one place. The reason 'unknown' leads to "Failed", not "Canceled".
 */
const asFailure = (error: unknown) => {
  trackError(error);
  return { success: false, errorReason: 'unknown' } as const;
};

/** A wallet app may have paid before it failed. */
const throwIfUnclear = (result: Awaited<ReturnType<typeof handToWallet>>) => {
  // Throwing lets `handToWalletApp` see an unclear end instead of a settled answer, and
  // `asFailure` turns it back into a failure for the screen. A rejection by the user is clear and
  // passes through.
  if (typeof result === 'object' && !result.success && result.errorReason === 'unknown')
    throw new Error('The wallet app reported an error');
  return result;
};

const useWalletRequest = ({ run, resolvedTransaction, address, onClose }: SheetProps) => {
  const { trackEvent } = useAnalytics();
  const { wallet } = useConnectedWallet();
  const reportTransaction = useReportFrameTransaction();
  const [outcome, setOutcome] = useState<WalletOutcome>();
  const isMounted = useIsMounted();
  const { transaction, correlationId } = resolvedTransaction;
  const { method } = transaction;
  const isPayment = method === 'eth_sendTransaction';
  const isWalletApp = isOutsideWalletType(wallet.type);

  // The server knows the transaction by its correlation id, so without one there is nothing to
  // report.
  const report = (kind: 'rejected' | 'reported_malicious') => {
    if (correlationId) reportTransaction({ correlationId, report: kind }).catch(logErrorInDevOnly);
  };

  const handOver = () => handToWallet(wallet, transaction, run.appUrl);

  // Resolves to 'done' only after a success. After a failure, or an answer without a result, it
  // gives undefined, which doesn't keep `confirm` busy.
  const ask = async () => {
    trackEvent(SharedAmpEvent.ContinueInWalletFrameTx, { method });
    const askApp = () => handOver().then(throwIfUnclear);
    // Nobody can use a signature that never came back.
    const answer = isWalletApp && isPayment ? handToWalletApp(run.orderWithoutText, askApp) : handOver();
    const result = await answer.catch(asFailure);
    // Such an answer says neither success nor failure, so no outcome is set and the current view
    // stays.
    if (typeof result !== 'object') return;
    if (!result.success) {
      const isRejected = result.errorReason === 'user_rejected';
      if (isRejected) report('rejected');
      setOutcome({ type: 'failed', isRejected });
      trackEvent(SharedAmpEvent.FrameTxError);
      return;
    }
    trackEvent(SharedAmpEvent.FrameTxSuccess, { method });
    // Taken before the wait below, so that the wait doesn't make the payment look more recent.
    // Signatures get no time, which lets a refusal by the frame's server count at once.
    const paidAt = isPayment ? Date.now() : undefined;
    if (isPayment && isWalletApp && run.isFromPage) await awaitPageReport();
    // Only a frame's payment ends with the success screen. After a signature, or any request from
    // a page, the sheet just closes.
    const showsEnd = isPayment && !run.isFromPage;
    // A wallet app answers by opening this one, which counts as in the background until it's in front.
    const isInFront = isWalletApp || AppState.currentState !== 'background';
    // For example, if a frame's payment is answered after its sheet has gone, `isMounted()` is
    // false and so is `wasSeen`.
    const wasSeen = run.isFromPage || (showsEnd && isMounted() && isInFront);
    // Must come before `onClose`, which cancels the run in `TransactionFlow`. It's also called
    // when the sheet is gone, since the payment has been made all the same.
    run.succeed({ transactionHash: result.hash, address, correlationId, paidAt, wasSeen });
    if (showsEnd) setOutcome({ type: 'sent', hash: result.hash });
    else onClose();
    return 'done';
  };

  const { run: confirm, isBusy } = useAsyncAction(
    () => {
      const asked = ask();
      // The run and the hook share one promise, so the wallet is asked once and both learn of the
      // same end.
      run.handOver(asked, { isWalletApp });
      return asked;
    },
    // The sheet can still be pressed while it slides away.
    { staysBusyIf: result => result === 'done' },
  );

  return { outcome, confirm, isBusy, reportMalicious: () => report('reported_malicious') };
};

export const Resolving = ({ run }: { run: TransactionRun }) => (
  <Progress text={run.isFromPage ? 'Simulating transaction' : undefined} />
);

/** Shows one resolved transaction, from its simulation to the wallet's answer. */
export const FrameTransactionBottomSheet = (props: SheetProps) => {
  const { run, resolvedTransaction, address, isStale, resimulate, onClose } = props;
  const { trackEvent } = useAnalytics();
  const { outcome, confirm, isBusy, reportMalicious } = useWalletRequest(props);
  const { transaction } = resolvedTransaction;
  const isSignature = transaction.method === 'eth_signTypedData_v4';
  // Holds the transaction itself and not a flag: a new resolution is another object, so its
  // warning has to be passed again.
  const [continuedPast, setContinuedPast] = useState<ResolvedTransaction>();
  // The wallet lists no signatures.
  const repeatText = isSignature ? signatureRepeatText : repeatTextOf('payment');
  // Read once, on mount. Handing over this request uses the same key, so a later read could take
  // the request for a repeat of itself.
  const [isRepeated] = useState(() => isWithWalletApp(run.orderWithoutText));
  const view = transactionView(resolvedTransaction, {
    outcome,
    hasContinued: continuedPast === resolvedTransaction,
    isRepeated,
  });
  useOnMount(() => trackEvent(SharedAmpEvent.ViewTxnPreview));

  // `skipsPreview` can turn false and true again when the account changes and the transaction is
  // resolved anew. The ref keeps that from asking the wallet a second time.
  const wasHandedOver = useRef(false);
  const handOverOnce = useEffectEvent(() => {
    if (!wasHandedOver.current) void confirm();
    wasHandedOver.current = true;
  });
  const skipsPreview = view.type === 'waiting' && !isStale;
  useEffect(() => {
    if (skipsPreview) handOverOnce();
  }, [skipsPreview]);

  const chainId = chainIdOf(transaction);
  const context = { frameUrl: run.appUrl, chain: findChainById(chainId)?.key ?? '', address };

  // Without a "Cancel": what the wallet has can only be cancelled there.
  if (isBusy && view.type === 'preview') return <Progress text="Waiting for your wallet" />;
  // Decided here, so that a request that the wallet already has is remembered meanwhile.
  if (run.isFromPage && isStale && !outcome) return <Resolving run={run} />;
  // A frame's transaction stays visible while it is being resolved again, but `canConfirm` blocks
  // the preview's button until the new result is there.
  switch (view.type) {
    case 'failed':
      return <WalletErrorBottomSheet rejected={view.isRejected} onContinue={onClose} />;
    case 'sent':
      return (
        <TransactionSuccessBottomSheet transactionHash={view.hash} chainId={chainId} onContinue={onClose} />
      );
    case 'waiting':
      return <Progress text="Opening in wallet" />;
    // There is no way on to the wallet from here: the user can close the sheet or have the
    // transaction resolved again.
    case 'errors':
      return (
        <TransactionScanErrors
          {...context}
          errors={view.errors}
          onContinue={onClose}
          onTryAgain={resimulate}
        />
      );
    // Continuing only marks this transaction as passed. The next render then derives the following
    // view, and the wallet isn't asked by this press itself.
    case 'warning':
      return (
        <TransactionScanWarning
          {...context}
          severity={view.severity}
          warnings={view.warnings}
          onReportMalicious={reportMalicious}
          onContinue={() => setContinuedPast(resolvedTransaction)}
          onCancel={onClose}
        />
      );
    case 'preview':
      return (
        <TransactionPreview
          {...context}
          kind={isSignature ? 'message' : 'transaction'}
          stateChanges={view.stateChanges}
          canConfirm={!isStale}
          warning={isRepeated ? repeatText : undefined}
          onReportMalicious={reportMalicious}
          onConfirm={confirm}
          onCancel={onClose}
        />
      );
  }
};
