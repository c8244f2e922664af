/*
 * Shows one held request in a bottom sheet and chooses what stands in it. If `scanOf` finds
 * something to scan, the query's state is passed down; if not, the content behaves as if a scan
 * had ended without a result. From the request, that state and a warning the user has continued
 * past, `reviewContent` picks the verified view, a warning or an error.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { ScanRequest } from '@/api/records/Wallet';
import { useEvmScanAction } from '@/api/wallet/scan';
import { useGuardedChange } from '@/components/buttons/useTapGuard';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useHasLasted } from '@/utilities/hooks';
import { identityOf, type PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { useWasUnderWay } from '@/wallet/transactions/underWay';
import { ErrorEthSendTransactionContent } from './ErrorContent';
import { type Continued, reviewContent, type ScanState, scanOf } from './reviewContent';
import { useRefreshedFee } from './useRefreshedFee';
import { VerifiedEthSendTransactionContent } from './VerifiedContent';
import { ValidationAssertionEthSendTransactionContent } from './WarningContent';

export type ReviewSettings = {
  /** Scans and shows the request, but never lets it be approved. */
  dryRunMode: boolean;
  /**
   * Goes into the scan only; the request that is approved doesn't depend on it.
   */
  blockNumber?: number;
};

/** How long a scan may take, in milliseconds. */
const maxScanWait = 5000;

type ContentProps = { request: PendingWalletRequest; dryRunMode: boolean };

const Content = ({
  request,
  dryRunMode,
  state: { result, isPending = false } = {},
}: ContentProps & { state?: ScanState }) => {
  // Keeps the result that the user continued past, not just the fact. The wrapping object tells
  // "continued without a result" from "not continued".
  const [continued, setContinued] = useState<Continued>();
  // A page may be able to slow the scan down, so it can't do worse than fail.
  const isOverdue = useHasLasted(isPending, maxScanWait);
  // After 5000 ms a scan that is still pending no longer counts as scanning and stops holding
  // Confirm back. A result that arrives later is still used, because `result` is passed on either
  // way.
  const isScanning = isPending && !isOverdue;
  const content = reviewContent(request, { result, isPending: isScanning }, continued);
  const fee = useRefreshedFee(request);
  // The value is true during the scan, then the result or undefined. So it changes when the scan
  // ends, and again when a late result arrives.
  useGuardedChange(isScanning || result);
  const onCancel = request.reject;

  switch (content.kind) {
    // Both kinds return the same component in the same place, so React keeps it mounted, with its
    // state, when the scan ends.
    case 'loading':
    case 'verified':
      return (
        <VerifiedEthSendTransactionContent
          request={request}
          scan={result}
          isScanning={isScanning}
          fee={fee}
          // Either takes the request out of the queue, and the sheet goes with it.
          decision={{
            disabled: dryRunMode || isScanning || fee.isUnknown,
            // Approves with the limits of the fee in this render. An unknown fee disables the
            // decision above, so there is a known one to take them from.
            onConfirm: () => void request.approve(fee.fee.limits),
            onCancel,
          }}
        />
      );
    case 'warning':
      return (
        <ValidationAssertionEthSendTransactionContent
          {...content}
          onContinue={() => setContinued({ result })}
          onCancel={onCancel}
        />
      );
    case 'error':
      return <ErrorEthSendTransactionContent request={request} error={content.error} onCancel={onCancel} />;
  }
};

/**
 * A component of its own because a hook can't be called conditionally: a request with nothing to
 * scan mounts `Content` directly, and no query runs.
 */
const ScannedContent = ({ scan, ...props }: ContentProps & { scan: ScanRequest }) => {
  const { data: result, isPending } = useEvmScanAction(scan);
  return <Content {...props} state={{ result, isPending }} />;
};

/** The review of one held request. Closing it in any way but Confirm rejects the request. */
export const PreviewEthSendTransaction = ({
  request,
  isFollower,
  dryRunMode,
  blockNumber,
}: ReviewSettings & {
  request: PendingWalletRequest;
  /** Comes after a request that was just confirmed, and may look exactly like it. */
  isFollower: boolean;
}) => {
  const { chainId, context, reject } = request;
  const scan = scanOf(request.request, chainId);
  const wasUnderWayInTab = useWasUnderWay([identityOf(request.request)]);

  return (
    <AutoDisplayingBottomSheetModal
      name="PreviewEthSendTransaction"
      keepsOtherSheets
      displayedInModalPresentationScreen
      onDismiss={reject}
    >
      <BottomSheetContentContainer style={styles.content}>
        {(isFollower || wasUnderWayInTab) && (
          <Text2 size="sm" color="muted">
            You confirmed the last request. This is another one.
          </Text2>
        )}
        {scan ? (
          <ScannedContent
            request={request}
            dryRunMode={dryRunMode}
            scan={{ ...scan, chainId, domain: context.domain, blockNumber }}
          />
        ) : (
          <Content request={request} dryRunMode={dryRunMode} />
        )}
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

const styles = StyleSheet.create({ content: { flexShrink: 1, gap: sizes.s3 } });
