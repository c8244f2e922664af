/*
 * Shows an address's history under date titles, with the transactions still under way above it.
 * The device's own list of pending transactions is matched against the loaded history, and
 * whatever the history reports as settled is removed from that list. For the rest, the chain is
 * asked at intervals while the screen is in front. Each change in the number of pending ones also
 * refetches the history after a short delay, so that a removed transaction turns up there.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ActivityEntry } from '@/api/records/Wallet';
import { useWalletActivity } from '@/api/wallet/holdings';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { useEndReached } from '@/components/lists/useEndReached';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { CollapsibleTabsList } from '@/components/tabs/collapsibleLists';
import { useRootToast } from '@/components/toasts/useRootToast';
import { FungibleTokenPositionsListPlaceholder } from '@/components/wallet/FungibleTokenPosition';
import { trackError } from '@/errors/trackError';
import { useAppState } from '@/utilities/useAppState';
import { useTimeText } from '@/utilities/useTimeText';
import {
  forgetPendingTransaction,
  isLatest,
  isRecentOrder,
  type PendingTransaction,
  stateOf,
  useWalletPendingTransactions,
} from '@/wallet/pendingTransactions';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { findOutcome, hasSettled } from '@/wallet/transactions/replaceTransaction';
import { useInvalidateHoldings } from '@/wallet/transactions/useInvalidateHoldings';
import { sentNotice } from '@/wallet/transactions/useSendTransaction';
import { wasNeverSent } from '@/wallet/transactions/wasNeverSent';
import { FirstLoadFailure } from '../../FirstLoadFailure';
import { type ActivityRow, groupActivitiesByDate, reconcile, rowKeyOf } from './activityView';
import { lostTextOf } from './entryTexts';
import { PendingTransactionItem } from './PendingTransactionItem';
import { ActivityGroupHeader, WalletActivityItem } from './WalletActivityItem';

/** Gives the backend time to index what the device has seen. */
const refetchDelay = 2000;
const chainCheckInterval = 4000;

/**
 * Shared, so that renders without data hand on the same array and not a new one each time.
 */
const noEntries: ActivityEntry[] = [];

const replacedText = "A pending transaction wasn't sent, because another one took its place.";

/**
 * The transactions that are still under way. After a restart no flow waits for them any more, so this forgets those
 * that the history lists. It also asks the chain, since the hash of a replaced one never shows in the history.
 */
const usePending = (entries: readonly ActivityEntry[], refetch: () => unknown) => {
  const { pendingTransactions, getPendingTransaction, removePendingTransaction } =
    useWalletPendingTransactions();
  const toast = useRootToast();
  const rpc = useEthereumRpc();
  const invalidateHoldings = useInvalidateHoldings();
  const isFocused = useIsFocused();
  // What ends in the background stays listed until the app is back in front.
  const isInFront = useAppState() !== 'background';
  // Pending ones come paired with their history entry if there is one; settledHashes are those the
  // history lists with a final status.
  const { pending, settledHashes } = reconcile(pendingTransactions, entries);
  const count = pendingTransactions.length;

  // Holdings are invalidated only after the removal, since a settled transaction has changed the
  // balances.
  const forget = useEffectEvent((txHash: string) =>
    removePendingTransaction(txHash).then(invalidateHoldings),
  );
  useEffect(() => {
    if (isInFront) for (const txHash of settledHashes) void forget(txHash);
  }, [isInFront, settledHashes]);

  // Decides what became of one record. It is over if the chain has settled it, and lost if it
  // never went out; if neither holds, it stays for the next round. The outcome is looked up only
  // for one that is over.
  const settle = async (record: PendingTransaction) => {
    const isOver = await hasSettled(rpc, record);
    const isLost = !isOver && (await wasNeverSent(rpc, record));
    if (!isOver && !isLost) return;
    const outcome = isLost ? undefined : await findOutcome(rpc, record);
    const isUnsent = isLost || outcome === 'replaced';
    // Read again after the awaits, because the list may have changed while the chain was being
    // asked.
    const listed = getPendingTransaction(record.txHash);
    // Sped up, cancelled or forgotten since.
    if (isLost && listed?.timestamp !== record.timestamp) return;
    // Rounds can overlap when the chain answers slowly. Once the record is gone, a check that ends
    // later finds nothing listed and shows no toast.
    if (isUnsent && listed && stateOf(listed) === 'sent')
      toast.show(isLost ? lostTextOf(listed) : replacedText, { type: 'danger', duration: 10_000 });
    // An old one would read as if something had been paid just now.
    const type = outcome === 'succeeded' && isRecentOrder(record) && listed?.metadata.type;
    // Only sends and swaps have a success notice; for other kinds the record goes silently.
    if (type === 'send' || type === 'swap') toast.show(...sentNotice(type === 'send' ? 'payment' : type));
    void (isLost ? forgetPendingTransaction(record.txHash) : forget(record.txHash));
  };
  // Reads the list at the time of the tick, so the timer needn't restart when a record changes but
  // the count doesn't.
  const askChain = useEffectEvent(() => {
    for (const record of pendingTransactions) void settle(record);
  });
  useEffect(() => {
    // No polling without pending transactions, on another screen or in the background. Coming back
    // starts a new interval, with its first check 4 seconds later.
    if (!count || !isFocused || !isInFront) return;
    const timer = setInterval(askChain, chainCheckInterval);
    return () => clearInterval(timer);
  }, [count, isFocused, isInFront]);

  const refetchHistory = useEffectEvent(refetch);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of the count restarts the delay
  useEffect(() => {
    // A further change within the 2 seconds clears this timer, so several changes in a row lead to
    // one refetch after the last. It also runs once after mounting.
    const timer = setTimeout(() => refetchHistory(), refetchDelay);
    return () => clearTimeout(timer);
  }, [count]);

  // This filter affects the display only: the chain is still asked about the records it drops.
  return pending.filter(({ transaction }) => isLatest(transaction));
};

const PendingTransactions = ({ pending }: { pending: ReturnType<typeof usePending> }) =>
  pending.length > 0 && (
    <View>
      <ActivityGroupHeader title="Pending" />
      {pending.map(pair => (
        <PendingTransactionItem key={pair.transaction.txHash} {...pair} />
      ))}
    </View>
  );

const renderRow = ({ item }: { item: ActivityRow }) =>
  typeof item === 'string' ? <ActivityGroupHeader title={item} /> : <WalletActivityItem item={item} />;

/**
 * Tells the list which rows may reuse each other's views. Swaps are kept apart because their icon
 * is built from two tokens and not one.
 */
const kindOf = (row: ActivityRow) => {
  if (typeof row === 'string') return 'title';
  return row.type === 'swap' ? 'swap' : 'entry';
};

export const WalletActivity = ({ address }: { address: string }) => {
  const {
    flatData,
    isPending,
    isError,
    isFetching,
    isFetchNextPageError,
    hasNextPage,
    fetchNextPage,
    refetch,
  } = useWalletActivity({ params: { address } });
  const entries = flatData ?? noEntries;
  // Local midnight in milliseconds, as text. The string stays equal all day, so rows move to other
  // date titles only when the day changes.
  const today = useTimeText(() => String(new Date().setHours(0, 0, 0, 0)));
  const rows = groupActivitiesByDate(entries, new Date(Number(today)));
  const pending = usePending(entries, refetch);
  const { endProps } = useEndReached(rows, () => hasNextPage && fetchNextPage());
  // By default a refetch resolves even if it fails; throwOnError makes it reject, so that the
  // error reaches trackError.
  const { refreshControl } = usePullToRefreshInfinite({
    refetch: () => refetch({ throwOnError: true }).catch(trackError),
  });
  // Saying there is no activity would contradict the pending rows in the header.
  const noActivity = pending.length ? null : (
    <Empty justify="start" icon="history" message="No activity yet." />
  );
  const empty = isError ? <FirstLoadFailure of="your activity" retry={refetch} /> : noActivity;

  // The failure footer needs rows above it, since without any the empty slot reports the failure.
  // It is hidden while fetching, and its retry repeats only the next page if that is what failed.
  // The other footer keeps its height of 64 with or without the spinner, so the end of the list
  // doesn't jump.
  return (
    <CollapsibleTabsList
      {...endProps}
      data={rows}
      keyExtractor={rowKeyOf}
      getItemType={kindOf}
      renderItem={renderRow}
      onEndReachedThreshold={0.2}
      refreshControl={refreshControl}
      ListHeaderComponent={<PendingTransactions pending={pending} />}
      ListEmptyComponent={isPending ? <FungibleTokenPositionsListPlaceholder /> : empty}
      ListFooterComponent={
        isError && !isFetching && rows.length > 0 ? (
          <LoadFailureIndicator retry={() => (isFetchNextPageError ? fetchNextPage() : refetch())} />
        ) : (
          <View style={styles.end}>{hasNextPage && <LoadingIndicator />}</View>
        )
      }
    />
  );
};

const styles = StyleSheet.create({ end: { height: 64, justifyContent: 'center' } });
