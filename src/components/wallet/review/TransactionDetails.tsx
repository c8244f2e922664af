/*
 * Draws the rows that describe a request: its network, the wallet, what it calls and, in some
 * cases, its own text. The fee row is exported apart, so that it can stand elsewhere. The scan is
 * optional throughout, and a request counts as a signature when `transactionOf` finds no
 * transaction in it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { TransactionScanResult } from '@/api/records/Wallet';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ChainImage } from '@/components/wallet/ChainImage';
import { WalletLogo } from '@/components/wallet/WalletLogo';
import { findChainById } from '@/wallet/chains';
import { readEffects } from '@/wallet/review/effects';
import { isCall, transactionOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { Box, Inline, Row, WholeAddress } from './reviewParts';
import { LongText } from './ScrolledContent';
import { feeText, getChainFromChainId, isValidEverywhere, requestText, shortened } from './texts';
import type { RefreshedFee } from './useRefreshedFee';

type Props = { request: PendingWalletRequest; scan?: TransactionScanResult };

const Detail = ({ label, icon, value }: { label: string; icon?: ReactNode; value?: string }) => (
  <Row>
    <Text2 size="sm" color="muted">
      {label}
    </Text2>
    <Inline>
      {icon}
      {value !== undefined && (
        <Text2 size="sm" weight="medium" align="right" style={styles.value}>
          {value}
        </Text2>
      )}
    </Inline>
  </Row>
);

export const Fee = ({
  request: { request, chainId },
  scan,
  fee: { fee, isEstimating },
}: Props & { fee: RefreshedFee }) => {
  const label = 'Estimated Fees';
  // Only the label and a placeholder are drawn until the estimate is there, so no earlier figure
  // is taken for the current one.
  if (isEstimating)
    return <Detail label={label} icon={<TextPlaceholder width={50} size="sm" variant="darker" />} />;
  // The scan's own estimate doesn't limit what a transaction can cost.
  const scannedUsd = transactionOf(request) ? undefined : scan?.gasEstimation?.usdPrice;
  return <Detail label={label} value={feeText(fee, scannedUsd, chainId)} />;
};

/** The whole address of what a transaction calls: its name is only what the scan knows it by. */
const Target = ({ request, scan }: Props) => {
  const transaction = transactionOf(request.request);
  // `targetIsAccount` has three states, and undefined means that the scan didn't tell. The label
  // is then "Contract", without a name. The default covers only a missing name; an empty one is
  // caught by `||` below.
  const { targetIsAccount, contractName = 'Unknown' } = scan?.details ?? {};
  // A transaction that isn't a call gets this row only if the scan says outright that the target
  // is no account. Undefined isn't enough.
  if (!transaction || !(isCall(transaction) || targetIsAccount === false)) return null;
  // An Ethereum transaction without a recipient creates a contract, so there is no address to show
  // yet.
  if (!transaction.to) return <Detail label="Contract" value="New" />;
  return (
    <View>
      <Detail
        label={targetIsAccount ? 'To' : 'Contract'}
        value={targetIsAccount === false ? shortened(contractName || 'Unknown', 32) : undefined}
      />
      <WholeAddress address={transaction.to} />
    </View>
  );
};

/**
 * A chain that isn't in the app's list is shown by its number, so the row never lacks a value.
 */
const Network = ({ request: { request, chainId } }: Props) =>
  isValidEverywhere(request) ? (
    <Detail label="Network" value="Valid on every network" />
  ) : (
    <Detail
      label="Network"
      icon={<ChainImage chain={getChainFromChainId(chainId)} />}
      value={findChainById(chainId)?.name ?? String(chainId)}
    />
  );

export const TransactionDetails = ({ request, scan, isScanning }: Props & { isScanning: boolean }) => {
  const { atoms } = useTheme();
  const isSignature = !transactionOf(request.request);
  // Nothing else tells what somebody signs who signs more than the app can read.
  const isUnread = isSignature && readEffects(request.request).isPartial;
  // An unread signature shows its text even if the scan has details, and above the other rows.
  // Otherwise the text comes last, and only without such details: at once for a signature, but for
  // a transaction only when scanning has ended. While a transaction is being scanned this is
  // false, which renders nothing.
  const text = (isUnread || (!scan?.details && (isSignature || !isScanning))) && (
    <>
      <Detail label="Request" />
      <LongText text={requestText(request.request)} size="xs" style={atoms.fontMono} />
    </>
  );
  return (
    <Box>
      {isUnread && text}
      <Network request={request} />
      <Detail
        label="From"
        icon={<WalletLogo type="brimlark" size={16} label="Transaction with the Brimlark Wallet" />}
        value="Brimlark Wallet"
      />
      <Target request={request} scan={scan} />
      {!isUnread && text}
    </Box>
  );
};

const styles = StyleSheet.create({ value: { flexShrink: 1 } });
