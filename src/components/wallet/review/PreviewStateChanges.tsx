import { StyleSheet, View } from 'react-native';
import type { TransactionScanResult } from '@/api/records/Wallet';
import { useWalletPositionsQuery } from '@/api/wallet/holdings';
import { Octicons } from '@/components/glyphs/glyphSets';
import { RemoteImage } from '@/components/images/RemoteImage';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useHoldingsParameters } from '@/wallet/positions';
import { readEffects } from '@/wallet/review/effects';
import { isCall, type ReviewedRequest, transactionOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { type AssetRow, assetRows, weighEffects } from './assetRows';
import { Box, Inline, Note, Row, WholeAddress } from './reviewParts';
import { useTokens } from './useTokens';

const looks = {
  send: { icon: 'arrow-up', color: 'danger', tint: 'bgLightRed' },
  receive: { icon: 'arrow-down', color: 'success', tint: 'bgLightGreen' },
  allow: { icon: 'key', color: 'danger', tint: 'bgLightRed' },
  end: { icon: 'key', color: 'success', tint: 'bgLightGreen' },
} as const;

const AssetChange = ({ kind, verb, asset, party, dollars, pictureUrl }: AssetRow) => {
  const { colors } = useTheme();
  const { icon, color, tint } = looks[kind];
  return (
    <View>
      <Row>
        <Inline>
          <View style={[styles.badge, { backgroundColor: colors[tint] }]}>
            <Octicons name={icon} color={color === 'danger' ? colors.textDanger : colors.textSuccess} />
          </View>
          <Text2 weight="medium" style={styles.shrinks}>
            {verb}{' '}
            <Text2 weight="semibold" color={color}>
              {asset}
            </Text2>{' '}
            {party?.preposition}
          </Text2>
          {!!pictureUrl && <RemoteImage uri={pictureUrl} width={24} height={24} style={styles.picture} />}
        </Inline>
        {!!dollars && (
          <Text2 size="sm" color="muted" align="right" style={styles.dollars}>
            {dollars}
          </Text2>
        )}
      </Row>
      {party && <WholeAddress address={party.address} />}
    </View>
  );
};

const maxRows = 50;

/** What the request itself says, with what matters most to this person first. */
const useWeighedEffects = (request: ReviewedRequest, chainId: number) => {
  const { effects, isPartial } = readEffects(request);
  const [first] = request.params;
  const params = useHoldingsParameters(typeof first === 'string' ? first : first.from);
  const { data } = useWalletPositionsQuery({ params, enabled: effects.length > 1 });
  return { effects: weighEffects(effects, data?.positions ?? [], chainId), isPartial };
};

/** What the request does to the wallet's assets: by its own words at once, and by the scan as soon as that is there. */
export const PreviewStateChanges = ({
  request: { request, chainId },
  scan,
  isScanning,
}: {
  request: PendingWalletRequest;
  scan?: TransactionScanResult;
  isScanning: boolean;
}) => {
  const { effects, isPartial } = useWeighedEffects(request, chainId);
  const tokens = useTokens(effects, chainId);
  const transaction = transactionOf(request);
  const rows = assetRows({
    // Nothing can be confirmed yet, so a token's name may come before its amount, which would be in units.
    effects: isScanning ? effects.filter(({ token }) => !token || tokens[token.toLowerCase()]) : effects,
    tokens,
    stateChanges: scan?.stateChanges,
    chainId,
    isCall: !!transaction && isCall(transaction),
    isPartial,
  });
  const hiddenCount = rows.length - maxRows;
  return (
    <Box>
      {isPartial && rows.length > 0 && <Note text="Known effects (there may be more)" />}
      {rows.slice(0, maxRows).map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: rows keep their places, and can be equal.
        <AssetChange key={index} {...row} />
      ))}
      {hiddenCount > 0 && (
        <Text2 weight="semibold" color="danger">
          And {hiddenCount} more
        </Text2>
      )}
      {isScanning && (
        <Row>
          <TextPlaceholder width={150} size="sm" variant="darker" />
          <TextPlaceholder width={50} size="sm" variant="darker" />
        </Row>
      )}
      {!rows.length && !isScanning && (
        <Text2 size="sm" color={isPartial ? 'default' : 'muted'}>
          {isPartial ? 'The effect is unknown' : 'No state changes detected'}
        </Text2>
      )}
    </Box>
  );
};

const styles = StyleSheet.create({
  badge: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  // In a browser, an address is only wrapped where it may become narrower than itself.
  shrinks: { flexShrink: 1, minWidth: 0 },
  dollars: { flexShrink: 0, maxWidth: '40%' },
  picture: { borderRadius: 4 },
});
