/*
 * Lists the quotes of one quib, loading further pages as the end comes near. The pages are
 * flattened into one array, which feeds the duplicate check, the empty state and the list alike.
 */
import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useRef } from 'react';
import { useQuibQuotesWithRefreshOnMount } from '@/api/quibLists';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useScrollToTopWithOffset } from '@/components/feed/shell/useScrollToTopWithOffset';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { useCommonFlatListExtraData } from '@/components/lists/useCommonFlatListExtraData';
import { useReportErrorOnDuplicateKeys } from '@/components/lists/useReportErrorOnDuplicateKeys';
import { extractQuibKey } from '@/components/quibs/layout';
import { Quib } from '@/components/quibs/Quib';
import { Empty } from '@/components/states/Empty';
import { buildReactionsScreen } from './buildReactionsScreen';

/**
 * Defined outside the component, so the list gets the same function in each render.
 */
const renderQuib = ({ item }: { item: QuibRecord }) => <Quib quib={item} shouldFadeInImages={false} />;

const Quotes = ({ quibHash }: { quibHash: string }) => {
  const { data, refetch, fetchNextPage } = useQuibQuotesWithRefreshOnMount({ quibHash });
  const quotes = data.pages.flatMap(page => page.result.quotes);
  // The check uses the list's own key function, so it reports just those duplicates that would
  // clash as keys, such as a quib that turns up on two pages.
  useReportErrorOnDuplicateKeys('QuibQuotesScreen', quotes, extractQuibKey);
  const extraData = useCommonFlatListExtraData();
  const list = useRef<FlashListRef<QuibRecord>>(null);
  useScrollToTopWithOffset(list, 0);

  // The empty state replaces the list, so it gets its own way to refetch.
  if (!quotes.length) return <Empty message="No quotes, yet." refresh={refetch} />;
  return (
    <FlashList
      ref={list}
      data={quotes}
      renderItem={renderQuib}
      keyExtractor={extractQuibKey}
      extraData={extraData}
      onEndReached={fetchNextPage}
      onEndReachedThreshold={onEndReachedThreshold}
    />
  );
};

/** The quibs that quote one. */
export const QuibQuotesScreen = buildReactionsScreen('QuibQuotes', Quotes);
