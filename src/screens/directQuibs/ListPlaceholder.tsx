import type { PropsWithChildren } from 'react';
import { StyleSheet } from 'react-native';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';

export type ListQuery = { isPending: boolean; isError: boolean; refetch: () => unknown };

/** What a list without rows shows. `children` appear only when the list is known to be empty. */
export const ListPlaceholder = ({ query, children }: PropsWithChildren<{ query: ListQuery }>) => {
  if (query.isPending) return <LoadingIndicator style={styles.loading} />;
  return query.isError ? <LoadFailureIndicator retry={() => query.refetch()} /> : children;
};

const styles = StyleSheet.create({ loading: { height: 240 } });
