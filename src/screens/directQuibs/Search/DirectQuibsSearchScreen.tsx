/*
 * Searches the default inbox as the user types. The field's text is kept here, and a delayed copy
 * of it drives the results, so typing stays immediate while requests are spared.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSearchDirectQuibInbox } from '@/api/directQuibs/searchInbox';
import { SearchInput } from '@/components/fields/SearchInput';
import { BackButton } from '@/components/screen/BackButton';
import { buildScreen } from '@/components/screen/buildScreen';
import { topBarHeight } from '@/components/screen/useTopBar';
import { Empty } from '@/components/states/Empty';
import { sizes } from '@/components/theme/sizes';
import { useDebouncedValue } from '@/utilities/hooks';
import { ConversationList } from '../ConversationList';

/**
 * The parent uses `q` as the key, so a new query mounts a new list and no scroll position carries
 * over from the last one.
 */
const SearchInbox = ({ q }: { q: string }) => {
  const search = useSearchDirectQuibInbox({ q, category: 'default' });
  return (
    <ConversationList
      conversations={search.flatData}
      query={search}
      empty={<Empty justify="start" icon="search" message={`No results for "${q}"`} />}
      prefetchesLittle
    />
  );
};

const DirectQuibsSearchScreenContent = () => {
  const [text, setText] = useState('');
  // Typing "a", "an" and "ann" with less than 300 ms between them searches once, for "ann". While
  // this is empty no results are mounted, so no search runs.
  const q = useDebouncedValue({ value: text, debounceDuration: 300 });
  return (
    <>
      <View style={styles.bar}>
        <BackButton />
        <View style={styles.field}>
          <SearchInput
            placeholder="Search"
            align="left"
            autoFocus
            autoCorrect={false}
            autoCapitalize="none"
            value={text}
            onChangeText={setText}
          />
        </View>
      </View>
      {q ? <SearchInbox key={q} q={q} /> : null}
    </>
  );
};

export const DirectQuibsSearchScreen = buildScreen(
  { name: 'DirectQuibsSearch', insetTop: true },
  DirectQuibsSearchScreenContent,
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', height: topBarHeight, paddingRight: sizes.s4 },
  field: { flex: 1 },
});
