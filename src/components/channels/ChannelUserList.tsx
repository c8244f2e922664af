/*
 * Shows the users of one channel query in one state at a time: a failure with a retry, a loading
 * indicator, an empty message, or the paged list. `ChannelUserList` puts the manage provider
 * around all of these, so the default rows can open its sheets. `Users` picks the state and may
 * pass the loaded users through `arrange`, which can mix section headers in with them. The list
 * then works on one flat array, in which `isHeaderRow` decides the key, the item type and the
 * component for a row.
 */
import type { ComponentType, PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ChannelUsersQuery } from '@/api/channels/channelUsers';
import { apiChannelUserKeyExtractor } from '@/api/channels/channelUsers';
import type { ChannelUser } from '@/api/records/ChannelUser';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { SearchInput } from '@/components/fields/SearchInput';
import type { PagedListProps } from '@/components/lists/PagedList';
import { PagedList } from '@/components/lists/PagedList';
import { Empty } from '@/components/states/Empty';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { ChannelUserRowProps } from './ChannelUserListItem';
import { ChannelUserListItem } from './ChannelUserListItem';
import type { SectionHeader, UserListRow } from './channelUserRows';
import { isHeaderRow } from './channelUserRows';
import { ManageChannelUserProvider } from './ManageChannelUser';

const ListHeader = ({ header }: { header: SectionHeader }) => (
  <View style={styles.header}>
    <Text2 weight="semibold" accessibilityRole="header">
      {header.title}
    </Text2>
    <Text2 size="sm" color="muted">
      {header.description}
    </Text2>
  </View>
);

/** Goes above the list, outside of it, so that the field keeps its focus while results load. */
export const ChannelUserSearch = ({
  children,
  ...field
}: PropsWithChildren<{ value: string; onChangeText: (text: string) => void }>) => {
  // Children sit below the field, inside the same bordered block.
  const { atoms } = useTheme();
  return (
    <View style={[atoms.borderB, styles.search]}>
      <SearchInput
        {...field}
        align="left"
        width="100%"
        placeholder="Search"
        autoCorrect={false}
        autoCapitalize="none"
      />
      {children}
    </View>
  );
};

/**
 * A header has no user to take a key from, so its title is the key. Two headers in one list
 * therefore need different titles.
 */
const keyOf = (row: UserListRow) => (isHeaderRow(row) ? row.title : apiChannelUserKeyExtractor(row));
const typeOf = (row: UserListRow) => (isHeaderRow(row) ? 'header' : 'channelUser');

/**
 * These list props pass through `Users` to `PagedList` as they are.
 */
type ChannelUserListProps = Pick<
  PagedListProps<UserListRow>,
  'name' | 'refreshControl' | 'onEndReachedThreshold'
> & {
  channelKey: string;
  query: ChannelUsersQuery;
  /** Orders the users and adds section headers. */
  arrange?: (users: ChannelUser[]) => UserListRow[];
  /**
   * Replaces the default row for users only, since headers are drawn by `ListHeader`. It renders
   * inside the manage provider too.
   */
  Row?: ComponentType<ChannelUserRowProps>;
  emptyMessage?: string;
};

const Users = ({
  channelKey,
  query,
  arrange,
  Row = ChannelUserListItem,
  emptyMessage = 'No users found',
  ...listProps
}: ChannelUserListProps) => {
  const users = query.flatData;
  // A failed query that is fetching again doesn't count as failed, so a retry with no data yet
  // goes back to the loading indicator.
  const hasFailed = query.isError && !query.isFetching;
  // Users that have already loaded stay on screen when a later fetch fails.
  if (hasFailed && !users?.length) return <LoadFailureIndicator retry={() => query.refetch()} />;
  if (!users) return <FullScreenLoadingIndicator justify="start" style={styles.loading} />;
  if (!users.length) return <Empty icon="search" message={emptyMessage} />;

  // `arrange` gets at least one user here, so its headers can't appear over an empty list.
  const rows: UserListRow[] = arrange ? arrange(users) : users;
  const renderItem = ({ item, index }: { item: UserListRow; index: number }) => {
    if (isHeaderRow(item)) return <ListHeader header={item} />;
    // The first row and a row right below a header skip their separator. With [header, A, B], A at
    // index 1 skips it and B at index 2 doesn't.
    const above = rows[index - 1];
    return <Row channelKey={channelKey} channelUser={item} skipSeperator={!above || isHeaderRow(above)} />;
  };
  return (
    <PagedList
      {...listProps}
      items={rows}
      renderItem={renderItem}
      keyExtractor={keyOf}
      getItemType={typeOf}
      emptyMessage={emptyMessage}
      query={query}
      keyboardShouldPersistTaps="handled"
      // Otherwise the list would scroll after a row that moves to the other section.
      maintainVisibleContentPosition={{ disabled: true }}
    />
  );
};

/** One of a channel's paged user lists, with its loading, failed and empty states. */
export const ChannelUserList = (props: ChannelUserListProps) => (
  <ManageChannelUserProvider channelKey={props.channelKey}>
    <Users {...props} />
  </ManageChannelUserProvider>
);

const styles = StyleSheet.create({
  search: { gap: sizes.s3, paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
  header: { gap: sizes.s1, paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
  loading: { marginTop: sizes.s4 },
});
