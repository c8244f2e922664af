import { StyleSheet, View } from 'react-native';
import type { StateChange } from '@/api/records/Wallet';
import { Octicons } from '@/components/glyphs/glyphSets';
import { RemoteImage } from '@/components/images/RemoteImage';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box, Inline, Row } from './reviewParts';
import { assetLabel, formatValue } from './texts';

const AssetChange = ({ change, chainId }: { change: StateChange; chainId: number }) => {
  const { colors } = useTheme();
  const { direction, value, usdPrice, assetMetadata } = change;
  const isIncoming = direction === 'IN';
  const picture = assetMetadata?.assetType === 'NFT' ? assetMetadata.assetLogoUrl : undefined;
  return (
    <Row>
      <Inline>
        <View
          style={[styles.badge, { backgroundColor: isIncoming ? colors.bgLightGreen : colors.bgLightRed }]}
        >
          <Octicons
            name={isIncoming ? 'arrow-down' : 'arrow-up'}
            color={isIncoming ? colors.textSuccess : colors.textDanger}
          />
        </View>
        <Text2 weight="medium" style={styles.shrinks}>
          {isIncoming ? 'Receive' : 'Send'}{' '}
          <Text2 weight="semibold" color={isIncoming ? 'success' : 'danger'}>
            {formatValue(value) ?? 'Unknown'} {assetLabel(assetMetadata, chainId)}
          </Text2>
        </Text2>
        {!!picture && <RemoteImage uri={picture} width={24} height={24} style={styles.picture} />}
      </Inline>
      <Text2 size="sm" color="muted">
        ${formatValue(usdPrice, 2, true) ?? '0.00'}
      </Text2>
    </Row>
  );
};

export const PreviewStateChanges = ({
  stateChanges,
  chainId,
}: {
  stateChanges?: StateChange[];
  chainId: number;
}) => {
  const shown = ['OUT', 'IN'].flatMap(
    direction => stateChanges?.find(change => change.direction === direction) ?? [],
  );
  return (
    <Box>
      {shown.map(change => (
        <AssetChange key={change.direction} change={change} chainId={chainId} />
      ))}
      {!shown.length && (
        <Text2 size="sm" color="muted" align="center">
          No state changes detected
        </Text2>
      )}
    </Box>
  );
};

const styles = StyleSheet.create({
  badge: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  shrinks: { flexShrink: 1 },
  picture: { borderRadius: 4 },
});
