import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { TransactionScanResult } from '@/api/records/Wallet';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ChainImage } from '@/components/wallet/ChainImage';
import { WalletLogo } from '@/components/wallet/WalletLogo';
import { findChainById } from '@/wallet/chains';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { Box, Inline, Row } from './reviewParts';
import { feeText, getChainFromChainId, requestText, shortened } from './texts';
import { useRefreshedFee } from './useRefreshedFee';

type Props = {
  request: PendingWalletRequest;
  details: TransactionScanResult['details'];
  estimation: TransactionScanResult['gasEstimation'];
};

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

const Fee = ({ request, estimation }: Omit<Props, 'details'>) => {
  const { feeUsd, isEstimating, trustsScannedFee } = useRefreshedFee(request, !!estimation);
  const label = 'Estimated Fees';
  if (isEstimating)
    return <Detail label={label} icon={<TextPlaceholder width={50} size="sm" variant="darker" />} />;
  return (
    <Detail label={label} value={feeText(feeUsd, trustsScannedFee ? estimation?.usdPrice : undefined)} />
  );
};

export const TransactionDetails = ({ request, details, estimation }: Props) => {
  const { styles: atoms } = useTheme();
  const { chainId } = request;
  return (
    <Box>
      <Detail
        label="Network"
        icon={<ChainImage chain={getChainFromChainId(chainId)} />}
        value={details?.networkName ?? findChainById(chainId)?.name ?? String(chainId)}
      />
      {details ? (
        <>
          <Detail
            label="From"
            icon={<WalletLogo type="brimlark" size={16} label="Transaction with the Brimlark Wallet" />}
            value="Brimlark Wallet"
          />
          {details.targetIsAccount === false && (
            <Detail label="Contract" value={shortened(details.contractName || 'Unknown', 32)} />
          )}
          <Fee request={request} estimation={estimation} />
        </>
      ) : (
        <>
          <Detail label="Request" />
          <Text2 size="xs" selectable style={atoms.fontMono}>
            {requestText(request.request)}
          </Text2>
        </>
      )}
    </Box>
  );
};

const styles = StyleSheet.create({ value: { flexShrink: 1 } });
