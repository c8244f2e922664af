/*
 * Lists whom a payment can go to: suggestions while the search field is empty, matches once
 * something is typed. Both queries feed `targetRows`, which returns one flat list of headers and
 * targets. Each target row then works out its own label and whether it can be pressed, and a press
 * hands the payable target to the parent.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import type { ApiWalletSendTarget } from '@/api/records/Wallet';
import { useSearchWalletSendTargets, useWalletSendSuggestionsQuery } from '@/api/wallet/payments';
import { Press } from '@/components/buttons/Press';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { type GlyphProps, Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { FlashList } from '@/components/lists/FlashList';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { CircleIconBadge } from '@/components/wallet/CircleIconBadge';
import { HeaderListItem } from '@/components/wallet/HeaderListItem';
import { formatEthAddress } from '@/utilities/text';
import { isPayable, type SendTarget } from '@/wallet/transactions/buildSend';
import { isNamed, noMatchText, type TargetRow, targetLabel, targetRows } from './targetRows';

/**
 * These fix the glyph name, so that each can be passed as an `Icon` component to a header or
 * badge.
 */
const BookIcon = (props: GlyphProps) => <Octicons name="book" {...props} />;
const HistoryIcon = (props: GlyphProps) => <Octicons name="history" {...props} />;
const LinkIcon = (props: GlyphProps) => <Octicons name="link" {...props} />;
const WalletIcon = (props: GlyphProps) => <Ionicons name="wallet-outline" {...props} />;

type SelectTarget = (target: SendTarget) => void;

const WalletSendTarget = ({ target, onPress }: { target: ApiWalletSendTarget; onPress: SelectTarget }) => {
  const viewer = useCurrentUser_UNSAFE();
  const user = target.type === 'user' ? target.user : undefined;
  // A bare address has no user, so undefined is compared here and the row gets no link badge, even
  // if the address happens to be the viewer's.
  const isOwn = user?.zun === viewer.zun;
  // A named target takes two lines, name and address. Any other has its address as the title, and
  // the second line is left out so that it doesn't appear twice.
  const hasName = isNamed(target, viewer);
  // A target that can't be paid stays in the list, but dimmed and disabled. Keeping the narrowed
  // value also lets the press handler pass it on as a `SendTarget` without a cast.
  const payee = isPayable(target) ? target : undefined;
  const address = payee ? formatEthAddress(payee.address) : 'No address found';
  return (
    <Press
      withHaptic
      disabled={!payee}
      onPress={() => payee && onPress(payee)}
      style={[styles.row, !payee && styles.dimmed]}
    >
      <View>
        {user ? (
          <Avatar pfpUrl={user.pfp?.url} diameter={40} />
        ) : (
          <CircleIconBadge Icon={WalletIcon} size="40" variant="secondary" />
        )}
        {isOwn && <CircleIconBadge Icon={LinkIcon} size="18" variant="lightPurple" style={styles.link} />}
      </View>
      <View style={styles.texts}>
        <Text2 weight="medium" numberOfLines={1}>
          {hasName ? targetLabel(target, viewer) : address}
        </Text2>
        {hasName && (
          <Text2 size="sm" color="faint">
            {address}
          </Text2>
        )}
      </View>
    </Press>
  );
};

export const WalletSendSelectTarget = ({
  query: typed,
  selectTarget,
}: {
  query: string;
  selectTarget: SelectTarget;
}) => {
  const viewer = useCurrentUser_UNSAFE();
  // `targetRows` expects trimmed text. Spaces alone thus count as no query and leave the
  // suggestions in place.
  const query = typed.trim();
  const suggestions = useWalletSendSuggestionsQuery();
  const search = useSearchWalletSendTargets({ params: { query, limit: 15 } });
  const rows = targetRows({ query, viewer, suggestions: suggestions.data, results: search.flatData });
  // Loading and failure are read from the query that the rows come from, so failed suggestions
  // don't show up as a failed search. A complete address yields its row without either.
  const source = query ? search : suggestions;

  const rowProps = useRowBoundaries<TargetRow>({
    // The index keeps keys apart where the type can't: two people in a row become "1:user" and
    // "2:user", and the same person may be listed under both headings.
    keyExtractor: (row, index) => `${index}:${row.type}`,
    // The list recycles views within a type, so a header isn't reused for a target.
    getItemType: row => row.type,
    renderItem: ({ item }) =>
      item.type === 'header' ? (
        <HeaderListItem Icon={item.title === 'Recents' ? HistoryIcon : BookIcon} title={item.title} />
      ) : (
        <WalletSendTarget target={item} onPress={selectTarget} />
      ),
  });
  // Only seen when there are no rows. While the source is pending nothing is drawn, so "No results
  // found" doesn't flash up before the answer is in.
  const renderEmpty = () => {
    if (source.isError) return <LoadFailureIndicator retry={() => source.refetch()} />;
    if (source.isPending) return null;
    if (query) return <Empty justify="start" icon="search" message={noMatchText(query)} />;
    return <Empty justify="start" icon="history" message="No recent recipients yet." />;
  };

  // Handled taps let a row be chosen with the keyboard still open, where the first tap would
  // otherwise only close it. Position keeping is off because typing replaces the rows wholesale.
  return (
    <FlashList
      {...rowProps}
      data={rows}
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={{ disabled: true }}
      ListEmptyComponent={renderEmpty()}
    />
  );
};

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 64,
    paddingHorizontal: sizes.s4,
  },
  dimmed: { opacity: 0.6 },
  texts: { flex: 1 },
  link: { position: 'absolute', right: -4, bottom: -4 },
});
