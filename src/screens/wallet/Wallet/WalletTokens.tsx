/*
 * Lists the token positions of one address, cut to a fixed number of rows until the user expands
 * it. The query supplies the rows, while a single refresh function serves pulling, focusing the
 * screen and retrying after a failure. Pressing a row opens the token's page by contract address
 * and chain. The same empty slot shows a placeholder, a failure or a message that there are no
 * tokens, depending on the state of the query.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EIP7528_NATIVE_ASSET_ADDRESS } from '@/api/records/TokenInfo';
import type { WalletPosition } from '@/api/records/Wallet';
import {
  useFetchWalletPortfolio,
  useFetchWalletPositions,
  useInvalidateWalletActivity,
  useWalletPositionsQuery,
} from '@/api/wallet/holdings';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { useRefreshOnFocus } from '@/components/screen/useRefreshOnFocus';
import { CollapsibleTabsList } from '@/components/tabs/collapsibleLists';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { FungibleTokenIcon } from '@/components/wallet/FungibleTokenIcon';
import {
  FungibleTokenPosition,
  FungibleTokenPositionsListPlaceholder,
} from '@/components/wallet/FungibleTokenPosition';
import { NoTokens } from '@/components/wallet/NoTokens';
import { trackError } from '@/errors/trackError';
import { usePush } from '@/routing/useNavigationMethods';
import { isNative, useHoldingsParameters } from '@/wallet/positions';
import { FirstLoadFailure } from '../FirstLoadFailure';

/**
 * With 99 positions there is no toggle; with 100 the toggle appears and hides a single row.
 */
const collapsedCount = 99;

type ToggleProps = { positions: WalletPosition[]; expanded: boolean; onToggle: () => void };

/**
 * Keeps no state of its own; the list owns the expanded flag. While collapsed, it previews up to
 * three of the hidden tokens: with 101 positions these are the ones at index 99 and 100. The
 * zIndex falls from 3 to 1, so each icon lies over the one that follows it.
 */
const ExpandToggle = ({ positions, expanded, onToggle }: ToggleProps) => {
  const { colors } = useTheme();
  const fill = { backgroundColor: colors.bgElevated };
  const title = expanded ? 'Show less' : 'Show more';
  return (
    <Press
      withHaptic
      accessibilityLabel={title}
      hitSlop={hitSlop}
      onPress={onToggle}
      style={[styles.toggle, fill]}
    >
      {!expanded && (
        <View style={styles.icons}>
          {positions.slice(collapsedCount, collapsedCount + 3).map(({ id, iconUrl, symbol }, at) => (
            <View key={id} style={[styles.ring, fill, { zIndex: 3 - at }]}>
              <FungibleTokenIcon iconUrl={iconUrl} symbol={symbol} diameter={28} />
            </View>
          ))}
        </View>
      )}
      <Text2 size="sm" weight="medium">
        {title}
      </Text2>
      <Octicons name={expanded ? 'chevron-up' : 'chevron-right'} />
    </Press>
  );
};

export const WalletTokens = ({ address }: { address: string }) => {
  const push = usePush();
  const params = useHoldingsParameters(address);
  const { data, isPending, isError } = useWalletPositionsQuery({ params, staleTime: 30_000 });
  // Empty while loading, after a failed first load and for a wallet without tokens alike;
  // isPending and isError tell these apart further down.
  const positions = data?.positions ?? [];
  const [expanded, setExpanded] = useState(false);

  const fetchPortfolio = useFetchWalletPortfolio();
  const fetchPositions = useFetchWalletPositions();
  const invalidateActivity = useInvalidateWalletActivity();
  // The activity too, or it would lack what the new total includes.
  const refresh = () =>
    Promise.all([fetchPortfolio(params), fetchPositions(params), invalidateActivity({ address })]).catch(
      trackError,
    );
  // The refresh catches its own errors, so its promise also resolves after a failure and callers
  // need no handling. Promise.all rejects at the first failure, but the other requests still run
  // on.
  const { refreshControl } = usePullToRefreshInfinite({ refetch: refresh });
  useRefreshOnFocus(refresh);

  // A native asset has no contract of its own, so the route gets the conventional EIP-7528 address
  // instead. A position without an address falls back to it too.
  const open = (position: WalletPosition) =>
    push('TokenOverview', {
      ca: (!isNative(position) && position.address) || EIP7528_NATIVE_ASSET_ADDRESS,
      chain: position.chain,
    });
  // Seen only when there are no rows: positions that are already loaded stay on screen if a later
  // refresh fails.
  const empty = isError ? (
    <FirstLoadFailure of="your tokens" retry={refresh} />
  ) : (
    <NoTokens address={address} />
  );

  return (
    <CollapsibleTabsList
      data={expanded ? positions : positions.slice(0, collapsedCount)}
      keyExtractor={position => position.id}
      renderItem={({ item }) => <FungibleTokenPosition position={item} onPress={open} />}
      refreshControl={refreshControl}
      // Without rows, nothing in the list would let a keyboard scroll it.
      tabIndex={positions.length ? undefined : 0}
      ListEmptyComponent={isPending ? <FungibleTokenPositionsListPlaceholder /> : empty}
      ListFooterComponent={
        positions.length > collapsedCount ? (
          <ExpandToggle positions={positions} expanded={expanded} onToggle={() => setExpanded(!expanded)} />
        ) : null
      }
    />
  );
};

/**
 * A ring is 31 wide: the icon's 28 plus 1.5 of padding on both sides, which reads as a gap between
 * the icons. Each ring pulls the next one 14 to the left, and the 14 on the right of the group
 * makes up for the last ring's pull, so the title isn't drawn under it.
 */
const styles = StyleSheet.create({
  toggle: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: sizes.s2,
    minHeight: 36,
    margin: sizes.s4,
    paddingHorizontal: sizes.s3,
    borderRadius: 9999,
  },
  icons: { flexDirection: 'row', marginLeft: -sizes.s2, marginRight: 14 },
  ring: { width: 31, height: 31, padding: 1.5, borderRadius: 9999, marginRight: -14 },
});
