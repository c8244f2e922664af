import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { ListFooter } from './ListFooter';

export type NextPageQuery = {
  fetchNextPage: () => unknown;
  isFetchingNextPage: boolean;
  isFetchNextPageError?: boolean;
};

/** Loads, or offers a retry: without a message, a list that is cut short looks complete. */
export const NextPageFooter = ({
  query: { fetchNextPage, isFetchingNextPage, isFetchNextPageError },
}: {
  query: NextPageQuery;
}) =>
  isFetchNextPageError && !isFetchingNextPage ? (
    <LoadFailureIndicator retry={fetchNextPage} />
  ) : (
    <ListFooter isLoading={isFetchingNextPage} />
  );

/** For the lists in sheets, which report their end again whenever their footer changes. */
export const endOfSheetList = (query: NextPageQuery) => ({
  onEndReached: () => query.isFetchNextPageError || query.fetchNextPage(),
  ListFooterComponent: <NextPageFooter query={query} />,
});
