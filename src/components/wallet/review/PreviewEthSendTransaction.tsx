import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { ScanRequest } from '@/api/records/Wallet';
import { useEvmScanAction } from '@/api/wallet/scan';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { sizes } from '@/components/theme/sizes';
import { useHasLasted } from '@/utilities/hooks';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { ErrorEthSendTransactionContent } from './ErrorContent';
import { reviewContent, scanOf } from './reviewContent';
import type { Decision } from './reviewParts';
import { TransactionValidationLoadingContent, VerifiedEthSendTransactionContent } from './VerifiedContent';
import { ValidationAssertionEthSendTransactionContent } from './WarningContent';

export type ReviewSettings = {
  /** Scans and shows the request, but never lets it be approved. */
  dryRunMode: boolean;
  blockNumber?: number;
};

/** A tap that was meant for the page, or for the previous request's sheet, must not confirm this one. */
const strayTapTime = 500;

type ContentProps = { request: PendingWalletRequest; decision: Decision };

const ScannedContent = ({ request, decision, scan }: ContentProps & { scan: ScanRequest }) => {
  const { data: result, isPending } = useEvmScanAction(scan);
  const [isContinued, setIsContinued] = useState(false);
  const content = reviewContent({ result, isPending }, isContinued);
  const { onCancel } = decision;

  switch (content.kind) {
    case 'loading':
      return <TransactionValidationLoadingContent context={request.context} decision={decision} />;
    case 'verified':
      return <VerifiedEthSendTransactionContent request={request} scan={result} decision={decision} />;
    case 'warning':
      return (
        <ValidationAssertionEthSendTransactionContent
          {...content}
          onContinue={() => setIsContinued(true)}
          onCancel={onCancel}
        />
      );
    case 'error':
      return <ErrorEthSendTransactionContent request={request} error={content.error} onCancel={onCancel} />;
  }
};

/** The review of one held request. Closing it in any way but Confirm rejects the request. */
export const PreviewEthSendTransaction = ({
  request,
  dryRunMode,
  blockNumber,
}: ReviewSettings & { request: PendingWalletRequest }) => {
  const sheet = useRef<{ dismiss: () => void }>(null);
  const [isConfirming, setIsConfirming] = useState(false);
  const hasBeenSeen = useHasLasted(true, strayTapTime);
  const { chainId, context, approve, reject } = request;
  const scan = scanOf(request.request, chainId);

  const decision: Decision = {
    isConfirming,
    disabled: dryRunMode || isConfirming || !hasBeenSeen,
    onCancel: reject,
    onConfirm: () => {
      setIsConfirming(true);
      void approve();
      sheet.current?.dismiss();
    },
  };

  return (
    <AutoDisplayingBottomSheetModal
      ref={sheet}
      name="PreviewEthSendTransaction"
      keepsOtherSheets
      displayedInModalPresentationScreen
      onDismiss={reject}
    >
      <BottomSheetContentContainer style={styles.content}>
        {scan ? (
          <ScannedContent
            request={request}
            decision={decision}
            scan={{ ...scan, chainId, domain: context.domain, blockNumber }}
          />
        ) : (
          <VerifiedEthSendTransactionContent request={request} decision={decision} />
        )}
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

const styles = StyleSheet.create({ content: { flexShrink: 1, gap: sizes.s3 } });
