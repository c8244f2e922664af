/*
 * Works out what a request does to the wallet's assets and lists it. The hook reads effects from
 * the request itself, adds the scan's changes, token data and the wallet's positions, and has
 * `assetRows` join them into rows. The view draws those rows or, when there are none, tells apart
 * pending, unknown and no changes. The hook's result also gives its caller `isPending`, to hold a
 * decision back with.
 */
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
import { signerOf, transactionOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { type AssetRow, assetRows, unlistedEffects } from './assetRows';
import { Box, Inline, Note, Row, WholeAddress } from './reviewParts';
import { useTokens } from './useTokens';

/**
 * Colour and tint go together: `AssetChange` takes the danger text colour for "danger" and the
 * success one otherwise. `as const` keeps the names literal, which lets `colors[tint]` type-check.
 */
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

/**
 * Bounds what is drawn, as a request can have far more effects than a sheet can usefully show.
 */
const maxRows = 50;

export type StateChanges = {
  rows: AssetRow[];
  /** More rows will come. */
  isPending: boolean;
  /** The request may do more than the rows say. */
  isPartial: boolean;
};

/** What the request does to the wallet's assets. */
export const useStateChanges = (
  { request, chainId }: PendingWalletRequest,
  scan: TransactionScanResult | undefined,
  isScanning: boolean,
): StateChanges => {
  const reading = readEffects(request);
  // Without a scan this is an empty list, and the rows rest on the request alone.
  const stateChanges = scan?.stateChanges ?? [];
  // An entry that is undefined counts as still being looked up: `{ a: undefined }` keeps
  // `isPending` true, while an empty object doesn't.
  const tokens = useTokens(unlistedEffects(reading, stateChanges), chainId);
  const params = useHoldingsParameters(signerOf(request));
  // Fetched only when the request has at least two effects. Its loading isn't part of `isPending`;
  // until it arrives, the rows are built with an empty list of positions.
  const { data } = useWalletPositionsQuery({ params, enabled: reading.effects.length > 1 });
  // Undefined for a signature, which decides the last test below. Take a partial reading and a
  // finished scan that lists nothing: `isPartial` is false for a transaction but true for a
  // signature. With no scan result it is true for both.
  const transaction = transactionOf(request);
  return {
    rows: assetRows({
      reading,
      stateChanges,
      tokens,
      positions: data?.positions ?? [],
      chainId,
      called: transaction?.to,
    }),
    isPending: isScanning || Object.values(tokens).includes(undefined),
    // A scan that lists nothing knows what a transaction does, but not what a signature is for.
    isPartial: reading.isPartial && !isScanning && !(transaction ? scan : stateChanges.length),
  };
};

export const PreviewStateChanges = ({ rows, isPending, isPartial }: StateChanges) => {
  // For 53 rows this is 3, and the line "And 3 more" follows the first 50. For 50 or fewer it is
  // zero or negative, and the line is left out.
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
      {isPending && (
        <Row>
          <TextPlaceholder width={150} size="sm" variant="darker" />
          <TextPlaceholder width={50} size="sm" variant="darker" />
        </Row>
      )}
      {!rows.length && !isPending && (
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
