import type { PropsWithChildren } from 'react';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';

export type ListQuery = { isPending: boolean; isError: boolean; refetch: () => unknown };

/** What a list without rows shows. `children` appear only when the list is known to be empty. */
export const ListPlaceholder = ({
  query,
  headerHeight,
  children,
}: PropsWithChildren<{ query: ListQuery; headerHeight?: number }>) => {
  if (query.isPending) return <FullScreenLoadingIndicator headerHeight={headerHeight} />;
  return query.isError ? <LoadFailureIndicator retry={() => query.refetch()} /> : children;
};
