/*
 * Shows a catalogue of composer actions in a sheet and opens the one that is picked. The content
 * holds two pieces of state, the active pill and the query, and hands both to ActionList, which
 * shows either the featured actions or the search results in one list. An undefined query means
 * that no search is going on, while an empty one means that search mode is on with nothing typed.
 * A pick pushes the action's screen with a draft made from the composer's thread, then closes the
 * sheet.
 */
import { BottomSheetFlatList } from '@gorhom/bottom-sheet';
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import {
  composerActionId,
  useDiscoverComposerActions,
  usePrefetchDiscoverComposerActions,
  useSearchComposerActions,
} from '@/api/composer/composerActions';
import type { ComposerActionRecord } from '@/api/records/ComposerAction';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { SearchInput } from '@/components/fields/SearchInput';
import { NestedScrollView } from '@/components/layout/NestedScrollView';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { FilterPills } from '@/components/tabs/FilterPills';
import { Link } from '@/components/text/Link';
import { sizes } from '@/components/theme/sizes';
import { SheetInput } from '@/platform/SheetInput';
import { usePush } from '@/routing/useNavigationMethods';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { quibComposerActionsPromptKey } from '@/storage/promptKeys';
import { useDebouncedValue, useOnMount } from '@/utilities/hooks';
import { useComposer } from '../ComposerProvider';
import { composerActionDraft } from '../thread';
import { ComposerActionListItem, RecentActions, SectionTitle } from './actionRows';

/**
 * Except for 'discover', the ids are also sent as category filters, so they can't be renamed
 * freely. The labels serve as section titles as well.
 */
const pills = [
  { id: 'discover', label: 'Discover' },
  { id: 'utility', label: 'Utility' },
  { id: 'creativity', label: 'Creativity' },
  { id: 'productivity', label: 'Productivity' },
  { id: 'payments', label: 'Payments' },
  { id: 'rewards', label: 'Gifting & Rewards' },
  { id: 'miscellaneous', label: 'Miscellaneous' },
];

/**
 * 'discover' stands for no category: it gives undefined, while 'utility' gives 'utility'.
 */
const filterOf = (pillId: string) => (pillId === 'discover' ? undefined : pillId);

const useOpening = () => {
  const { trackEvent } = useAnalytics();
  const prefetch = usePrefetchDiscoverComposerActions();
  // Requests the featured list of each pill ahead of time, with the same list and filter that
  // ActionList asks for later. The skip flag keeps reopening the sheet from repeating recent
  // prefetches.
  useOnMount(() => {
    trackEvent(MobileAmpEvent.ViewComposerActionsPrompt);
    for (const { id } of pills)
      void prefetch({ list: 'featured', categoryFilter: filterOf(id), shouldSkipIfRecentlyPrefetched: true });
  });
};

const useRunAction = () => {
  const { store } = useComposer();
  const push = usePush();
  const { hideGlobalPrompt } = useGlobalPrompts();
  const { close } = useSheet();
  return ({ actionUrl }: ComposerActionRecord) => {
    // The thread is read at the moment of the tap, so the draft holds the latest text and the
    // catalogue needn't render again as the thread changes.
    push('ComposerAction', { url: actionUrl, quib: composerActionDraft(store.get()) });
    close();
    hideGlobalPrompt();
  };
};

/** `query` is undefined outside the search mode. */
const ActionList = ({ pillId, query }: { pillId: string; query?: string }) => {
  const { bottom } = useSafeAreaInsets();
  const runAction = useRunAction();
  const categoryFilter = filterOf(pillId);
  // Trimming makes a query of spaces count as empty. A missing query becomes an empty string too,
  // so the search below stays disabled.
  const q = useDebouncedValue({ value: query?.trim() ?? '', debounceDuration: 125 });
  const featured = useDiscoverComposerActions({ list: 'featured', categoryFilter });
  const found = useSearchComposerActions({ q, categoryFilter }, { enabled: !!q });
  // q lags behind query by up to 125 ms, so both are checked. After the first letter q is still
  // empty and the featured actions stay until it catches up. When the field is cleared, query is
  // empty at once and the featured actions return, even though q still holds the old word.
  const { flatData, isError, hasNextPage, refetch, fetchNextPage } = query && q ? found : featured;
  // An empty query counts as searching here, so the header and the ranks stay hidden after the
  // text is cleared, until the search is cancelled.
  const isSearching = query !== undefined;

  // Without a category no pill matches, and the title falls back to 'Featured'; with 'rewards' it
  // is 'Gifting & Rewards'. Recent actions aren't filtered by category, so they appear under
  // 'discover' alone.
  const header = (
    <>
      {!categoryFilter && <RecentActions onSelect={runAction} />}
      <SectionTitle title={pills.find(({ id }) => id === categoryFilter)?.label ?? 'Featured'} />
    </>
  );
  // Shown during the first load and while more pages remain. After an error the footer offers a
  // retry instead, and reaching the end of the list loads nothing more. The empty message waits
  // for flatData, so it doesn't appear during the first load.
  const spinner = !flatData || hasNextPage ? <LoadingIndicator style={styles.note} /> : undefined;
  return (
    <BottomSheetFlatList<ComposerActionRecord>
      data={flatData ?? []}
      keyExtractor={composerActionId}
      renderItem={({ item, index }) => (
        <ComposerActionListItem
          action={item}
          rank={isSearching ? undefined : index + 1}
          onSelect={runAction}
        />
      )}
      ListHeaderComponent={isSearching ? undefined : header}
      ListEmptyComponent={flatData && <Empty justify="start" icon="search" message="No actions found." />}
      ListFooterComponent={isError ? <LoadFailureIndicator retry={refetch} /> : spinner}
      onEndReached={() => hasNextPage && !isError && fetchNextPage()}
      onEndReachedThreshold={onEndReachedThreshold}
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="always"
      contentContainerStyle={{ paddingHorizontal: sizes.s4, paddingBottom: bottom }}
    />
  );
};

const QuibComposerActionsContent = () => {
  useOpening();
  const [query, setQuery] = useState<string>();
  const [pillId, setPillId] = useState('discover');
  // Going back to undefined, and not to an empty string, is what ends search mode and removes the
  // Cancel link. The chosen pill stays.
  const cancelSearch = () => {
    setQuery(undefined);
    Keyboard.dismiss();
  };
  return (
    <>
      <View style={styles.search}>
        <View style={styles.field}>
          <SearchInput
            Input={SheetInput}
            placeholder="Search for actions"
            align="left"
            autoCorrect={false}
            value={query ?? ''}
            onChangeText={setQuery}
          />
        </View>
        {query !== undefined && (
          <View>
            <Link title="Cancel" variant="secondary" onPress={cancelSearch} />
          </View>
        )}
      </View>
      <View>
        <NestedScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="always"
          contentContainerStyle={styles.pills}
        >
          <FilterPills
            pills={pills}
            activePillId={pillId}
            onActivePillChange={pill => setPillId(pill.pillId)}
          />
        </NestedScrollView>
      </View>
      <ActionList pillId={pillId} query={query} />
    </>
  );
};

/** The catalogue of composer actions. */
export const QuibComposerActionsPrompt = () => (
  <GlobalPrompt storageKey={quibComposerActionsPromptKey} snapPoints={['90%']}>
    <QuibComposerActionsContent />
  </GlobalPrompt>
);

const styles = StyleSheet.create({
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
    paddingTop: sizes.s2,
  },
  field: { flex: 1 },
  pills: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 },
  note: { marginVertical: sizes.s6 },
});
