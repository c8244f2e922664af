/*
 * Offers matches while the user is still typing. The first row always repeats the raw text and
 * starts a full search, and below it come users and channels from a summary query for `q`. The
 * last answer is copied into state, so the list does not go blank while another text is loading.
 * Every way to the full results goes through `showResults`, with or without a tab.
 */
import { type ReactElement, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useSearchSummary } from '@/api/explore/search';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import {
  ChannelSearchItem,
  channelThumbnail,
  LinkRow,
  Overlapping,
  SectionHeading,
  UserSearchItem,
  userThumbnail,
} from './searchItems';

/**
 * The "Search for" row passes no tab, and the "Show more" rows pass theirs.
 */
type ShowResults = (tab?: string) => void;
type Matches = { users: UserRecord[]; channels: ChannelRecord[] };

/**
 * The query asks for up to 6 of each kind: the first 3 become rows, and the other 3 become
 * thumbnails beside "Show more".
 */
const rowsShown = 3;
/**
 * Kept outside the component as the starting state, so it is one fixed object that no answer is
 * identical to.
 */
const noMatches: Matches = { users: [], channels: [] };

const SearchForQueryRow = ({
  rawQ,
  isFetching,
  onPress,
}: {
  rawQ: string;
  isFetching: boolean;
  onPress: () => void;
}) => (
  <LinkRow centered onPress={onPress}>
    <Ionicons name="search-outline" size={20} />
    <Text2 numberOfLines={1} style={styles.fill}>{`Search for "${rawQ}"`}</Text2>
    {isFetching && <LoadingIndicator />}
  </LinkRow>
);

/**
 * Four users give three rows and one thumbnail here; three or fewer give no images and no row.
 * `tab` is both the key to open and the word in the label.
 */
const ShowMore = ({
  tab,
  showResults,
  images,
}: {
  tab: string;
  showResults: ShowResults;
  images: ReactElement[];
}) =>
  images.length > 0 && (
    <LinkRow centered onPress={() => showResults(tab)}>
      <Overlapping by={12}>{images}</Overlapping>
      <Text2 size="sm" weight="medium" color="muted">{`Show more ${tab}`}</Text2>
    </LinkRow>
  );

/**
 * Each kind is left out when empty, heading included. `rowKey` is a string, hence the conversion
 * of the numeric `zun`. Dragging the list closes the keyboard, while a tap goes to the row.
 */
const MatchList = ({
  matches: { users, channels },
  showResults,
}: {
  matches: Matches;
  showResults: ShowResults;
}) => (
  <ScrollView keyboardDismissMode="on-drag" keyboardShouldPersistTaps="handled">
    {users.length > 0 && <SectionHeading title="Users" />}
    {users.slice(0, rowsShown).map(user => (
      <RowBoundary key={user.zun} rowKey={String(user.zun)}>
        <UserSearchItem user={user} />
      </RowBoundary>
    ))}
    <ShowMore tab="users" showResults={showResults} images={users.slice(rowsShown).map(userThumbnail)} />
    {channels.length > 0 && <SectionHeading title="Channels" />}
    {channels.slice(0, rowsShown).map(channel => (
      <RowBoundary key={channel.key} rowKey={channel.key}>
        <ChannelSearchItem channel={channel} />
      </RowBoundary>
    ))}
    <ShowMore
      tab="channels"
      showResults={showResults}
      images={channels.slice(rowsShown).map(channelThumbnail)}
    />
  </ScrollView>
);

/** A few users and channels for the text so far. The previous matches stay until the next ones arrive. */
export const Typeahead = ({
  rawQ,
  q,
  showResults,
}: {
  /**
   * The text as typed, shown in the first row. `q` is the one that is queried.
   */
  rawQ: string;
  q: string;
  showResults: ShowResults;
}) => {
  const { data, isFetching } = useSearchSummary({ q, maxUsers: 6, maxChannels: 6 });
  const [matches, setMatches] = useState(noMatches);
  // Setting state during render makes React render again at once, before the children see the old
  // matches. The identity check ends the loop: after the update both sides are the same object.
  // While `data` is undefined nothing is set, which keeps the earlier matches.
  if (data && data.result !== matches) setMatches(data.result);
  return (
    <>
      <SearchForQueryRow rawQ={rawQ} isFetching={isFetching} onPress={() => showResults()} />
      <RowBoundary rowKey={q}>
        <MatchList matches={matches} showResults={showResults} />
      </RowBoundary>
    </>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
