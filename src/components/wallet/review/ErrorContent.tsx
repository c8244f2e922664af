/*
 * Shows a request that the scan says would fail. A shortage of funds gets a box with the wallet's
 * address and balance, and a button that copies the address; any other error shows the scan's
 * message and a Cancel button. The balance comes from the scan if it names one other than zero,
 * and is otherwise fetched once after mount. Both bottom buttons end in `onCancel`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Address } from 'viem';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { TransactionScanResult } from '@/api/records/Wallet';
import { useFetchWalletPositions } from '@/api/wallet/holdings';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { IconButton } from '@/components/buttons/IconButton';
import { CopyIcon } from '@/components/glyphs/CopyIcon';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ChainImage } from '@/components/wallet/ChainImage';
import { useCopyAddress } from '@/components/wallet/useCopyAddress';
import { useOnMount } from '@/utilities/hooks';
import { formatEthAddress } from '@/utilities/text';
import { signerOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { Box, Buttons, EthSendTransactionHeader, Inline, Row } from './reviewParts';
import { ScrolledContent } from './ScrolledContent';
import { balanceText, getChainFromChainId, nativeBalanceText, nativeSymbolOf } from './texts';

type ScanError = NonNullable<TransactionScanResult['error']>;
/**
 * `details` can't be missing here, so the box is drawn only when the scan gave some.
 */
type FundsProps = { address: Address; details: NonNullable<ScanError['details']>; chainId: number };

/** Undefined while it is looked up, empty when that failed. */
const useBalanceText = ({ address, details: { currentBalance, assetMetadata }, chainId }: FundsProps) => {
  const fetchPositions = useFetchWalletPositions();
  // `Number` gives 0 for a balance of "0" and NaN for a missing one. Both are falsy, so the text
  // starts undefined and is looked up below. A balance of "1500" gives a finished text at once,
  // with the native symbol if the scan names no other.
  const [text, setText] = useState(
    Number(currentBalance)
      ? balanceText(currentBalance, assetMetadata?.symbol ?? nativeSymbolOf(chainId))
      : undefined,
  );
  useOnMount(() => {
    // A balance from the scan may be in another token, and the lookup would replace it with the
    // native one.
    if (text !== undefined) return;
    fetchPositions({ address })
      .then(({ positions }) => setText(nativeBalanceText(positions, chainId)))
      .catch(() => setText(''));
  });
  return text;
};

const Funds = (props: FundsProps) => {
  const { address, chainId } = props;
  const copyAddress = useCopyAddress();
  // Compared with undefined below, not tested for being empty: after a failed lookup the empty
  // text takes the placeholder away, which would otherwise stay for good.
  const balance = useBalanceText(props);
  return (
    <Box>
      <Row>
        <Text2 size="sm" color="faint">
          Your wallet
        </Text2>
        <Text2 size="sm" color="faint">
          Balance
        </Text2>
      </Row>
      <Row wraps>
        <Inline isRigid>
          <ChainImage chain={getChainFromChainId(chainId)} />
          <Text2 size="sm" weight="medium">
            {formatEthAddress(address)}
          </Text2>
          <IconButton
            Icon={CopyIcon}
            size="32"
            variant="secondary"
            accessibilityLabel="Copy address"
            onPress={() => copyAddress(address)}
          />
        </Inline>
        {balance === undefined ? (
          <TextPlaceholder width={80} size="sm" variant="darker" />
        ) : (
          <Text2 size="sm" weight="medium" align="right" style={styles.balance}>
            {balance}
          </Text2>
        )}
      </Row>
    </Box>
  );
};

/** For a request that would fail. It can only be rejected. */
export const ErrorEthSendTransactionContent = ({
  request: { request, context, chainId },
  error: { type, message, details },
  onCancel,
}: {
  request: PendingWalletRequest;
  error: ScanError;
  onCancel: () => void;
}) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const copyAddress = useCopyAddress();
  // The scan names one too, but what is sent to that could reach somebody else.
  const address = signerOf(request);
  // Picks the heading, the text and the button below. The funds box also needs `details`, and the
  // alert needs a `message` even here, where its wording is composed on the spot.
  const lacksFunds = type === 'INSUFFICIENT_FUNDS';

  useOnMount(() => {
    // Sent once per mounted sheet, however often it renders. `order` stands after the spread, so
    // its undefined replaces the value from the context.
    if (lacksFunds)
      trackEvent(SharedAmpEvent.TransactionPreviewInsufficientFunds, {
        action: 'frameTx',
        // The order contains what was typed into a frame.
        context: { ...context, order: undefined },
      });
  });

  // The copy is started but not awaited, so the request is rejected at once, whether or not the
  // copying succeeds.
  const copyAndCancel = () => {
    void copyAddress(address);
    onCancel();
  };

  return (
    <>
      <EthSendTransactionHeader context={context} />
      <ScrolledContent>
        {lacksFunds && details && <Funds address={address} details={details} chainId={chainId} />}
        {!!message && (
          <View
            role="alert"
            style={[styles.problem, atoms.roundedLg, { backgroundColor: colors.bgLightRed }]}
          >
            <Text2 weight="semibold" color="danger">
              {lacksFunds ? 'Insufficient balance' : 'The transaction would result in an error'}
            </Text2>
            <Text2 size="sm" numberOfLines={8}>
              {lacksFunds
                ? `You don't have enough ${details?.assetMetadata?.symbol ?? nativeSymbolOf(chainId)} in your wallet for this transaction.`
                : message}
            </Text2>
          </View>
        )}
      </ScrolledContent>
      <Buttons>
        {lacksFunds ? (
          <ButtonV2 title="Copy address to fund" width="flex1" onPress={copyAndCancel} />
        ) : (
          <ButtonV2 title="Cancel" variant="secondary" width="flex1" onPress={onCancel} />
        )}
      </Buttons>
    </>
  );
};

/**
 * A long balance may shrink beside the address, and the automatic margin keeps it at the right
 * even when it wraps to a line of its own.
 */
const styles = StyleSheet.create({
  balance: { flexShrink: 1, marginLeft: 'auto' },
  problem: { gap: sizes.s1, padding: sizes.s4 },
});
