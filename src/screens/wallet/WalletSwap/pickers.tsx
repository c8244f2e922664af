/*
 * Offers two full-page pickers: one for the token to pay with, from the wallet's holdings, and one
 * for the token to receive, from a catalogue requested per chain. Both share a header with a
 * search field whose text lives in the page. The field follows each key press, while a debounced
 * copy of the text drives the results. The first picker searches the positions it was given; the
 * second sends chain and text to the API. A pressed row goes to the caller's callback, and leaving
 * the page is up to the caller.
 */
import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { SwapTokenRecord } from '@/api/records/SwapQuote';
import type { WalletPosition } from '@/api/records/Wallet';
import { useSwapTokens } from '@/api/wallet/swaps';
import { Press } from '@/components/buttons/Press';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { SearchInput } from '@/components/fields/SearchInput';
import { FlashList } from '@/components/lists/FlashList';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ChainImage } from '@/components/wallet/ChainImage';
import { FungibleTokenIcon } from '@/components/wallet/FungibleTokenIcon';
import {
  FungibleTokenPosition,
  FungibleTokenPositionsListPlaceholder,
} from '@/components/wallet/FungibleTokenPosition';
import { HeaderListItem } from '@/components/wallet/HeaderListItem';
import { CoinsIcon } from '@/components/wallet/icons';
import { NoTokens } from '@/components/wallet/NoTokens';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { useBackPress } from '@/platform/useBackPress';
import { useDebouncedValue } from '@/utilities/hooks';
import { formatEthAddress } from '@/utilities/text';
import { apiChainDisplayName, apiChainToEvmChain } from '@/wallet/chains';
import { searchPositions, type Token, withoutSellToken } from './tokens';

/**
 * The chips appear in this order. Each key must be one that apiChainToEvmChain can resolve, since
 * the id of its result is read without a check.
 */
const filterChains = ['base', 'ethereum', 'optimism', 'arbitrum', 'polygon', 'gnosis', 'degen', 'zora'];

/**
 * With 'handled', a tap on a row counts while the keyboard is open; by default the first tap would
 * just close it. FlashList's habit of holding visible rows in place is switched off, as a new
 * search replaces the rows.
 */
const listProps = {
  keyboardShouldPersistTaps: 'handled',
  keyboardDismissMode: 'on-drag',
  maintainVisibleContentPosition: { disabled: true },
} as const;

/**
 * text is the raw input, not the debounced copy, or the field would lag behind the keys.
 */
type HeaderProps = { title: string; text: string; onChangeText: (text: string) => void; back: () => void };

const PickerHeader = ({ title, text, onChangeText, back }: HeaderProps) => {
  // Takes the back press only while the screen has the focus, so the picker doesn't swallow one
  // meant for a screen above it.
  useBackPress(useIsFocused() ? back : undefined);
  return (
    <>
      <WalletScreenHeader title={title} onBackCallback={back} />
      <View style={styles.search}>
        <SearchInput
          placeholder="Search tokens"
          align="left"
          autoCapitalize="none"
          autoCorrect={false}
          width="100%"
          value={text}
          onChangeText={onChangeText}
        />
      </View>
    </>
  );
};

const NoResults = ({ search }: { search: string }) => (
  <Empty justify="start" icon="search" message={`No results found for "${search}"`} />
);

type SellProps = {
  /**
   * Used only for the page shown to a wallet without tokens.
   */
  address: string;
  positions: WalletPosition[];
  selectSellToken: (position: WalletPosition) => void;
  back: () => void;
};

export const WalletSwapSelectSellToken = ({ address, positions, selectSellToken, back }: SellProps) => {
  const [text, setText] = useState('');
  // The list and the "No results" message both use this copy, so the message names the text that
  // was really searched.
  const search = useDebouncedValue({ value: text });
  const rows = useRowBoundaries<WalletPosition>({
    keyExtractor: ({ id }) => id,
    renderItem: ({ item }) => <FungibleTokenPosition position={item} onPress={selectSellToken} />,
  });
  // Tells an empty wallet from a search without a match. The first gets NoTokens and no list
  // heading; the second keeps the heading and shows the searched text.
  const hasPositions = positions.length > 0;
  return (
    <>
      <PickerHeader title="Pay" text={text} onChangeText={setText} back={back} />
      <FlashList
        {...listProps}
        {...rows}
        data={searchPositions(positions, search)}
        ListHeaderComponent={hasPositions ? <HeaderListItem Icon={CoinsIcon} title="My Tokens" /> : null}
        ListEmptyComponent={hasPositions ? <NoResults search={search} /> : <NoTokens address={address} />}
      />
    </>
  );
};

/**
 * A catalogue row shows no balance or value. The second line is cut at its head when too long, so
 * the end of the address stays readable, and a token without an address shows its symbol alone.
 */
const SwapToken = ({
  token,
  onPress,
}: {
  token: SwapTokenRecord;
  onPress: (token: SwapTokenRecord) => void;
}) => {
  const { iconUrl, chain, symbol, name, address } = token;
  return (
    <Press withHaptic style={styles.row} onPress={() => onPress(token)}>
      <FungibleTokenIcon iconUrl={iconUrl} chain={chain} symbol={symbol} diameter={46} chainImageSize={16} />
      <View style={styles.texts}>
        <Text2 weight="medium" numberOfLines={1}>
          {name}
        </Text2>
        <Text2 size="sm" color="faint" numberOfLines={1} ellipsizeMode="head">
          {address ? `${symbol} ${formatEthAddress(address)}` : symbol}
        </Text2>
      </View>
    </Press>
  );
};

/**
 * The selection is held by the parent, because it also decides which catalogue is requested.
 */
type FilterProps = { selectedChain: string; onSelectChain: (chain: string) => void };

/**
 * The plain View around the horizontal ScrollView keeps it as high as its chips; placed directly
 * in the column, it would grow into the space of the list below.
 */
const ChainFilter = ({ selectedChain, onSelectChain }: FilterProps) => {
  const { colors, dark } = useTheme();
  const selectedColor = dark ? 'default' : 'primary';
  return (
    <View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.chains}
      >
        {filterChains.map(chain => {
          const isSelected = chain === selectedChain;
          // The chips act as radio buttons: one is always selected, and pressing it again sets the
          // same value, which changes nothing.
          return (
            <Press
              key={chain}
              withHaptic
              accessibilityRole="radio"
              aria-checked={isSelected}
              accessibilityLabel={apiChainDisplayName(chain)}
              style={[styles.chain, isSelected && { backgroundColor: colors.bgLightPurple }]}
              onPress={() => onSelectChain(chain)}
            >
              <ChainImage chain={chain} />
              <Text2 size="sm" weight="semibold" color={isSelected ? selectedColor : 'muted'}>
                {apiChainDisplayName(chain)}
              </Text2>
            </Press>
          );
        })}
      </ScrollView>
    </View>
  );
};

type BuyProps = { sellToken?: Token; selectBuyToken: (token: SwapTokenRecord) => void; back: () => void };

export const WalletSwapSelectBuyToken = ({ sellToken, selectBuyToken, back }: BuyProps) => {
  // Text and chain are separate states, so switching the chain keeps the search and runs it there.
  const [text, setText] = useState('');
  // The starting value must be one of filterChains, or no chip would show as selected.
  const [chain, setChain] = useState('base');
  const search = useDebouncedValue({ value: text });
  // An empty search is passed as undefined, which asks for the chain's catalogue without a search
  // term.
  const { data, isError, refetch } = useSwapTokens({
    chainId: apiChainToEvmChain(chain).id,
    q: search || undefined,
  });
  const rows = useRowBoundaries<SwapTokenRecord>({
    // The address alone isn't unique: the native coin has the same zero address on chain 8453 as
    // on chain 10.
    keyExtractor: ({ chainId, address }) => `${chainId}:${address}`,
    renderItem: ({ item }) => <SwapToken token={item} onPress={selectBuyToken} />,
  });
  // Stands in for the list while there is no answer: a retry after a failure, placeholder rows
  // otherwise. Once data exists, an empty list means that the search found nothing.
  const unanswered = isError ? (
    <LoadFailureIndicator retry={refetch} />
  ) : (
    <FungibleTokenPositionsListPlaceholder hideValue />
  );
  return (
    <>
      <PickerHeader title="Receive" text={text} onChangeText={setText} back={back} />
      <ChainFilter selectedChain={chain} onSelectChain={setChain} />
      <FlashList
        {...listProps}
        {...rows}
        data={withoutSellToken(data?.tokens ?? [], sellToken)}
        ListEmptyComponent={data ? <NoResults search={search} /> : unanswered}
      />
    </>
  );
};

/**
 * The chip's radius of 17 is half its height of 34, which gives round ends, so change both
 * together. flex: 1 on texts bounds their width, without which long names wouldn't be cut to one
 * line.
 */
const styles = StyleSheet.create({
  search: { paddingHorizontal: sizes.s4 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 64,
    paddingHorizontal: sizes.s4,
  },
  texts: { flex: 1, gap: 2 },
  chains: { gap: sizes.s1, paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
  chain: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 34,
    paddingHorizontal: sizes.s3,
    borderRadius: 17,
  },
});
