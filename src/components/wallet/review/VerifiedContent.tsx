/*
 * Lays out a request that may be confirmed: a header, a scrolled middle part, warnings, the fee
 * and the buttons. A `personal_sign` request shows its message, and other methods show asset
 * changes and details. The buttons are disabled if either the caller says so or the asset changes
 * are still pending.
 */
import type { TransactionScanResult } from '@/api/records/Wallet';
import { useGuardedChange } from '@/components/buttons/useTapGuard';
import { useIsCramped } from '@/components/wallet/useIsShortScreen';
import { WalletWarning } from '@/components/wallet/WalletWarning';
import { isHex } from '@/wallet/hex';
import { transactionOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { PreviewStateChanges, useStateChanges } from './PreviewStateChanges';
import { Box, type Decision, DecisionButtons, EthSendTransactionHeader, Note } from './reviewParts';
import { LongText, ScrolledContent } from './ScrolledContent';
import { Fee, TransactionDetails } from './TransactionDetails';
import { mayBeFingerprint, readableMessage, shortenDomain } from './texts';
import type { RefreshedFee } from './useRefreshedFee';

/**
 * Takes both forms of the message: the hex test looks at the readable text, the fingerprint test
 * at the message as it came. Hex is tested first, so its note wins if both apply.
 */
const noteOn = (message: string, text: string) => {
  // It may be the fingerprint of an order or a payment.
  if (isHex(text)) return "This message isn't text. Its effect is unknown.";
  return mayBeFingerprint(message) ? 'The effect of this message is unknown.' : 'Message';
};

const Message = ({ message }: { message: string }) => {
  const text = readableMessage(message);
  return (
    <Box>
      <Note text={noteOn(message, text)} />
      <LongText text={text} />
    </Box>
  );
};

/** The page may ask again and again, as if the transaction hadn't gone through. */
const HandOverWarning = ({ request: { request, context } }: { request: PendingWalletRequest }) =>
  request.method === 'eth_signTransaction' && (
    <WalletWarning
      text={`${shortenDomain(context.domain)} keeps the signed transaction and can send it at any time.`}
    />
  );

/**
 * The warnings are independent, and several can show together. An unknown fee gets none while it
 * is being estimated, when the fee row has a placeholder instead.
 */
const Warnings = ({ request, fee }: { request: PendingWalletRequest; fee: RefreshedFee }) => (
  <>
    <HandOverWarning request={request} />
    {fee.isReplacement && <WalletWarning text="This replaces a pending transaction." />}
    {fee.isUnknown && !fee.isEstimating && (
      <WalletWarning text="This can be confirmed as soon as its fee is known." />
    )}
  </>
);

/** Shows what the request itself says at once, and adds the scan's findings when they arrive. */
export const VerifiedEthSendTransactionContent = ({
  request,
  scan,
  isScanning = false,
  fee,
  decision,
}: {
  request: PendingWalletRequest;
  /**
   * Undefined while the scan runs, when it gave no result, and when there was nothing to scan.
   */
  scan?: TransactionScanResult;
  isScanning?: boolean;
  fee: RefreshedFee;
  decision: Decision;
}) => {
  const isCramped = useIsCramped();
  // Runs for a `personal_sign` request too, since hooks can't be conditional, so its `isPending`
  // counts there as well.
  const changes = useStateChanges(request, scan, isScanning);
  // The end of `isPending` can enable the buttons and change the rows above them, so the tap guard
  // is told of it.
  useGuardedChange(changes.isPending);
  // Built once and used in exactly one of two places, inside the scrolled part or below it,
  // depending on `isCramped`.
  const warnings = <Warnings request={request} fee={fee} />;
  // A transaction has its fee row from the start, while a signature gets one only if the scan has
  // details.
  return (
    <>
      <EthSendTransactionHeader context={request.context} />
      <ScrolledContent>
        {/* Above a request that they would leave no room for. */}
        {isCramped && warnings}
        {request.request.method === 'personal_sign' ? (
          <Message message={request.request.params[0]} />
        ) : (
          <>
            <PreviewStateChanges {...changes} />
            <TransactionDetails request={request} scan={scan} isScanning={isScanning} />
          </>
        )}
      </ScrolledContent>
      {/* Never out of sight: a page chooses how much stands above it. */}
      {!isCramped && warnings}
      {(transactionOf(request.request) || scan?.details) && <Fee request={request} scan={scan} fee={fee} />}
      <DecisionButtons {...decision} disabled={decision.disabled || changes.isPending} />
    </>
  );
};
