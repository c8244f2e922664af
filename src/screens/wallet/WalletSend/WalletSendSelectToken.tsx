/*
 * Lists the holdings of an address and passes the pressed one to the parent, which decides whether
 * it can be sent. Loading, failure and an empty wallet all share the empty slot of the list.
 */
import type { WalletPosition } from '@/api/records/Wallet';
import { useWalletPositionsQuery } from '@/api/wallet/holdings';
import { FlashList } from '@/components/lists/FlashList';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import {
  FungibleTokenPosition,
  FungibleTokenPositionsListPlaceholder,
} from '@/components/wallet/FungibleTokenPosition';
import { HeaderListItem } from '@/components/wallet/HeaderListItem';
import { CoinsIcon } from '@/components/wallet/icons';
import { NoTokens } from '@/components/wallet/NoTokens';
import { useHoldingsParameters } from '@/wallet/positions';
import { FirstLoadFailure } from '../FirstLoadFailure';

type Props = { address: string; selectToken: (position: WalletPosition) => void };

export const WalletSendSelectToken = ({ address, selectToken }: Props) => {
  // Positions count as fresh for 300,000 ms, which is five minutes, so coming back to this step
  // soon can reuse the cached ones.
  const { data, isPending, isError, refetch } = useWalletPositionsQuery({
    params: useHoldingsParameters(address),
    staleTime: 300_000,
  });
  const rowProps = useRowBoundaries<WalletPosition>({
    keyExtractor: position => position.id,
    renderItem: ({ item }) => <FungibleTokenPosition position={item} onPress={selectToken} />,
  });
  const notice = isError ? (
    <FirstLoadFailure of="your tokens" retry={refetch} />
  ) : (
    <NoTokens address={address} />
  );

  // The "Tokens" heading stands above the placeholder and above real rows, but not above a notice:
  // once loading is over, a length of 0 or undefined turns it into null.
  return (
    <FlashList
      {...rowProps}
      data={data?.positions}
      keyboardShouldPersistTaps="handled"
      ListHeaderComponent={
        isPending || data?.positions.length ? <HeaderListItem Icon={CoinsIcon} title="Tokens" /> : null
      }
      ListEmptyComponent={isPending ? <FungibleTokenPositionsListPlaceholder /> : notice}
    />
  );
};
