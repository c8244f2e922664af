import type { ComponentProps, PropsWithChildren } from 'react';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';

export type ListQuery = { isPending: boolean; isError: boolean; refetch: () => unknown };

type Loading = Pick<ComponentProps<typeof FullScreenLoadingIndicator>, 'headerHeight' | 'justify'>;

/** What a list without rows shows. `children` appear only when the list is known to be empty. */
export const ListPlaceholder = ({
  query,
  children,
  ...loading
}: PropsWithChildren<Loading & { query: ListQuery }>) => {
  if (query.isPending) return <FullScreenLoadingIndicator {...loading} />;
  return query.isError ? <LoadFailureIndicator retry={() => query.refetch()} /> : children;
};
