/*
 * Leads one run from connecting the wallet, through the notice about risks if it's still needed,
 * to the transaction sheet. `Steps` keeps the current step and cancels the run when connecting
 * fails or the user leaves a sheet. The component around it supplies the wallet that `Steps`
 * reads, and cancels the run when its screen loses focus.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { ConnectedWalletProvider } from '@/components/wallet/ConnectedWalletProvider';
import { logErrorInDevOnly } from '@/errors/devLog';
import type { TransactionRun } from '@/miniapps/olderFrames/transactionRun';
import { useOnMount } from '@/utilities/hooks';
import { hostnameOf } from '@/utilities/hostOf';
import { useConnectedWallet } from '@/wallet/ConnectedWallet';
import { FrameTransactionAckRisks, useAckRisks } from './FrameTransactionAckRisks';
import { FrameTransactionBottomSheetWithAddress } from './FrameTransactionBottomSheetWithAddress';

/** The frame or form that asks may be in a sheet itself. */
const aboveEverything = { keepsOtherSheets: true, displayedInModalPresentationScreen: true };

const Steps = ({ run }: { run: TransactionRun }) => {
  const { wallet, connected, connect } = useConnectedWallet();
  const { hasAckedRisks, ackRisks } = useAckRisks();
  const [step, setStep] = useState<'connecting' | 'risks' | 'transaction' | 'ended'>('connecting');
  // A ref changes at once, so a second press or a dismissal before the next render already sees
  // it.
  const wasAcked = useRef(false);

  // Also runs when the sheet is closed after a success, so `run.cancel` has to cope with a run
  // that is already over.
  const end = () => {
    setStep('ended');
    run.cancel();
  };

  const start = async () => {
    // Both have to finish before the first sheet can be chosen, so they run side by side. A wallet
    // that is already connected isn't asked again.
    const [hasAcked] = await Promise.all([hasAckedRisks(), connected || connect()]);
    setStep(hasAcked ? 'transaction' : 'risks');
    run.markLaunched();
  };
  useOnMount(() => {
    start().catch(error => {
      logErrorInDevOnly(error);
      end();
    });
  });

  const ack = () => {
    if (wasAcked.current) return;
    wasAcked.current = true;
    ackRisks();
    setStep('transaction');
  };
  // The risk sheet also goes away when the transaction sheet takes its place. Without this check,
  // its dismissal could cancel the run that the user has just agreed to.
  const endUnlessAcked = () => {
    if (!wasAcked.current) end();
  };

  return (
    <>
      {step === 'risks' && (
        <AutoDisplayingBottomSheetModal
          {...aboveEverything}
          name="ackFrameTransactionRisks"
          onDismiss={endUnlessAcked}
        >
          <FrameTransactionAckRisks onAck={ack} onCancel={end} />
        </AutoDisplayingBottomSheetModal>
      )}
      {step === 'transaction' && (
        <AutoDisplayingBottomSheetModal {...aboveEverything} name="frameTransaction" onDismiss={end}>
          {wallet.address && (
            <FrameTransactionBottomSheetWithAddress run={run} fromAddress={wallet.address} onClose={end} />
          )}
        </AutoDisplayingBottomSheetModal>
      )}
    </>
  );
};

/** Connects the wallet, asks once about the risks and shows the transaction. The review queue outlives the sheets. */
export const TransactionFlow = ({ run }: { run: TransactionRun }) => {
  // The sheets lie above all screens, so a covered page's payment would pass for one of the page in front.
  const isInFront = useIsFocused();
  // Stays true once set, so coming back to the screen doesn't bring back a cancelled transaction.
  const [wasCovered, setWasCovered] = useState(!isInFront);
  // Set during the render, so React renders again before it shows the sheets over another screen.
  // Cancelling is a side effect and waits for the effect below.
  if (!isInFront && !wasCovered) setWasCovered(true);
  useEffect(() => {
    if (wasCovered) run.cancel();
  }, [wasCovered, run]);

  if (wasCovered) return null;
  return (
    <ConnectedWalletProvider context={{ domain: hostnameOf(run.appUrl), order: run.order }}>
      <Steps run={run} />
    </ConnectedWalletProvider>
  );
};
