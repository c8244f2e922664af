/*
 * Lists the quotes of a quib in a paged list, with the surrounding screen supplied by
 * buildReactionsScreen.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { useRef } from 'react';
import { useQuibQuotesWithRefreshOnMount } from '@/api/quibs/quibLists';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useScrollToTopWithOffset } from '@/components/feed/shell/useScrollToTopWithOffset';
import { PagedList } from '@/components/lists/PagedList';
import { extractQuibKey } from '@/components/quibs/layout';
import { Quib } from '@/components/quibs/Quib';
import { buildReactionsScreen } from './buildReactionsScreen';

/**
 * Kept outside the component, so the list receives an unchanged function on each render.
 */
const renderQuib = ({ item }: { item: QuibRecord }) => <Quib quib={item} shouldFadeInImages={false} />;

const Quotes = ({ quibHash }: { quibHash: string }) => {
  const quotes = useQuibQuotesWithRefreshOnMount({ quibHash });
  // One ref serves both the list and the scroll-to-top hook, so it has to be attached to PagedList
  // for the hook to have something to scroll.
  const list = useRef<FlashListRef<QuibRecord>>(null);
  useScrollToTopWithOffset(list, 0);
  return (
    <PagedList
      ref={list}
      name="QuibQuotesScreen"
      items={quotes.flatData ?? []}
      renderItem={renderQuib}
      keyExtractor={extractQuibKey}
      emptyIcon="comment"
      emptyMessage="No quotes, yet."
      query={quotes}
    />
  );
};

/** The quibs that quote a given quib. */
export const QuibQuotesScreen = buildReactionsScreen('QuibQuotes', Quotes);
