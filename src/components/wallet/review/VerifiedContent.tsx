import { StyleSheet } from 'react-native';
import type { TransactionScanResult } from '@/api/records/Wallet';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import type { RequesterContext } from '@/wallet/adapter';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { PreviewStateChanges } from './PreviewStateChanges';
import { Box, type Decision, DecisionButtons, EthSendTransactionHeader, Row } from './reviewParts';
import { TransactionDetails } from './TransactionDetails';
import { readableMessage } from './texts';

const PlaceholderRow = () => (
  <Row>
    <TextPlaceholder width={150} size="sm" variant="darker" />
    <TextPlaceholder width={50} size="sm" variant="darker" />
  </Row>
);

export const TransactionValidationLoadingContent = ({
  context,
  decision,
}: {
  context: RequesterContext;
  decision: Decision;
}) => (
  <>
    <EthSendTransactionHeader context={context} />
    <Box>
      <PlaceholderRow />
      <PlaceholderRow />
    </Box>
    <Box>
      <PlaceholderRow />
      <PlaceholderRow />
      <PlaceholderRow />
      <PlaceholderRow />
    </Box>
    <DecisionButtons {...decision} />
  </>
);

const Message = ({ message }: { message: string }) => (
  <Box>
    <Text2 size="sm" color="muted">
      Message
    </Text2>
    <Text2 selectable>{readableMessage(message)}</Text2>
  </Box>
);

export const VerifiedEthSendTransactionContent = ({
  request,
  scan,
  decision,
}: {
  request: PendingWalletRequest;
  scan?: TransactionScanResult;
  decision: Decision;
}) => (
  <>
    <EthSendTransactionHeader context={request.context} />
    {/* A page chooses how long its request is; the buttons must stay in reach. */}
    <PromptScrollView tabIndex={0} style={styles.scroller} contentContainerStyle={styles.boxes}>
      {request.request.method === 'personal_sign' ? (
        <Message message={request.request.params[0]} />
      ) : (
        <>
          <PreviewStateChanges stateChanges={scan?.stateChanges} chainId={request.chainId} />
          <TransactionDetails request={request} details={scan?.details} estimation={scan?.gasEstimation} />
        </>
      )}
    </PromptScrollView>
    <DecisionButtons {...decision} />
  </>
);

const styles = StyleSheet.create({
  scroller: { flexGrow: 0, flexShrink: 1, flexBasis: 'auto', maxHeight: 360 },
  boxes: { gap: sizes.s3 },
});
