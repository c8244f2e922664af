/*
 * Fills the shared simulation sheet in three ways: with state changes to confirm, with the
 * warnings of a scan, or with its errors. Where a press is tracked, the event is sent first and
 * the caller's callback runs after it. Props that a view doesn't use itself go on to
 * TransactionContext, which is shown below the findings. The views keep no state, so what happens
 * after a press is up to the caller.
 */
import { useEffect } from 'react';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { WalletWarning } from '@/components/wallet/WalletWarning';
import { useOnMount } from '@/utilities/hooks';
import { Simulation } from './parts';
import { TransactionContext, type TransactionContextProps } from './TransactionContext';

type PreviewProps = TransactionContextProps & {
  kind: 'transaction' | 'message';
  stateChanges: string[];
  /**
   * False disables only the Confirm button; cancelling and reporting stay possible.
   */
  canConfirm: boolean;
  warning?: string;
  onReportMalicious: () => void;
  onConfirm: () => void;
  onCancel: () => void;
};

export const TransactionPreview = ({
  kind,
  stateChanges,
  canConfirm,
  warning,
  onReportMalicious,
  onConfirm,
  onCancel,
  ...context
}: PreviewProps) => {
  const { trackEvent } = useAnalytics();
  // Only cancelling is tracked here. Confirming and reporting go to the caller's callbacks
  // directly, so an event for those has to come from there.
  const cancel = () => {
    trackEvent(SharedAmpEvent.ClickTxnCancel);
    onCancel();
  };
  return (
    <Simulation
      title="Preview"
      kind={kind}
      texts={stateChanges}
      fallback="Failed to determine state changes. Please proceed with caution."
      onReport={onReportMalicious}
      choices={{
        primary: { title: 'Confirm', disabled: !canConfirm, onPress: onConfirm },
        secondary: { title: 'Cancel', onPress: cancel },
      }}
    >
      {!!warning && <WalletWarning text={warning} />}
      <TransactionContext {...context} />
    </Simulation>
  );
};

type WarningProps = TransactionContextProps & {
  severity: 'WARN' | 'BLOCK';
  warnings: string[];
  onReportMalicious: () => void;
  onContinue: () => void;
  onCancel: () => void;
};

export const TransactionScanWarning = ({
  severity,
  warnings,
  onReportMalicious,
  onContinue,
  onCancel,
  ...context
}: WarningProps) => {
  const { trackEvent } = useAnalytics();
  // Sent when the warning appears, and again if the severity changes while it is open, but not
  // when only the warnings do.
  useEffect(() => {
    trackEvent(SharedAmpEvent.ViewTxnWarning, { severity });
  }, [trackEvent, severity]);

  const proceed = () => {
    trackEvent(SharedAmpEvent.ClickTxnWarningContinue, { severity });
    onContinue();
  };
  const cancel = () => {
    trackEvent(SharedAmpEvent.ClickTxnWarningCancel, { severity });
    onCancel();
  };
  // BLOCK makes backing out the primary button and continuing the plain one; WARN swaps them and
  // gives "Continue" the caution look. The handlers are the same in both cases, so the events
  // differ only in their severity. As kind isn't passed, the line above the findings says
  // "transaction".
  return (
    <Simulation
      title={severity === 'WARN' ? 'Review warnings' : 'Do not proceed'}
      texts={warnings}
      fallback="Transaction scan results not available. Please proceed with caution."
      onReport={onReportMalicious}
      choices={
        severity === 'BLOCK'
          ? {
              primary: { title: 'Cancel transaction', onPress: cancel },
              secondary: { title: 'Continue anyway', onPress: proceed },
            }
          : {
              primary: { title: 'Continue', isWarning: true, onPress: proceed },
              secondary: { title: 'Cancel', onPress: cancel },
            }
      }
    >
      <TransactionContext {...context} />
    </Simulation>
  );
};

/**
 * Defined outside the view so that it stays the same component between renders and isn't
 * remounted. It uses only the color it is given; the size is fixed.
 */
const SyncIcon = ({ color }: GlyphProps) => <Octicons name="sync" size={12} color={color} />;

type ErrorsProps = TransactionContextProps & {
  errors: string[];
  onContinue: () => void;
  onTryAgain: () => void;
};

export const TransactionScanErrors = ({ errors, onContinue, onTryAgain, ...context }: ErrorsProps) => {
  const { trackEvent } = useAnalytics();
  useOnMount(() => trackEvent(SharedAmpEvent.ViewTxnError));

  // Ends in onContinue: this view has no callback for cancelling, so the caller decides what a
  // dismissed error leads to.
  const dismiss = () => {
    trackEvent(SharedAmpEvent.ClickTxnErrorDismiss);
    onContinue();
  };
  const tryAgain = () => {
    trackEvent(SharedAmpEvent.ClickTxnErrorTryAgain);
    onTryAgain();
  };
  // Without onReport there is no report row below the errors, unlike in the other two views.
  return (
    <Simulation
      title="Error"
      texts={errors}
      choices={{
        primary: { title: 'Dismiss', onPress: dismiss },
        secondary: { title: 'Try again', Icon: SyncIcon, onPress: tryAgain },
      }}
    >
      <TransactionContext {...context} />
    </Simulation>
  );
};
