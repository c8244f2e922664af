/*
 * Shows the top actions until the user types, then the matches for the typed text. The field's
 * text is debounced, trimmed and deferred into the query, while the raw text decides which of the
 * two lists is shown. Loading and errors are caught below the field, so typing can go on during
 * both.
 */
import { Suspense, useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { catalogueActionKey, useDiscoverActions, useSearchActions } from '@/api/quibs/actionCatalogue';
import type { CatalogueAction } from '@/api/records/QuibAction';
import { SearchInput } from '@/components/fields/SearchInput';
import { PagedList } from '@/components/lists/PagedList';
import { buildScreen, isScreenLevelError } from '@/components/screen/buildScreen';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { sizes } from '@/components/theme/sizes';
import { useDebouncedValue } from '@/utilities/hooks';
import { QuibActionItem } from './QuibActionItem';

/**
 * Defined outside the component, so that the list gets the same function on every render. The
 * index becomes the visible rank.
 */
const renderAction = ({ item, index }: { item: CatalogueAction; index: number }) => (
  <QuibActionItem item={item} index={index} />
);

/**
 * Both queries are called on every render, since hooks can't be conditional, and the flag picks
 * the one whose items and paging state reach the list.
 */
const Catalogue = ({ q, isSearching }: { q: string; isSearching: boolean }) => {
  const top = useDiscoverActions({ list: 'top' });
  const matches = useSearchActions({ q });
  const shown = isSearching ? matches : top;
  return (
    <PagedList
      name="DiscoverQuibActionsScreen"
      items={shown.flatData ?? []}
      renderItem={renderAction}
      keyExtractor={catalogueActionKey}
      emptyIcon="search"
      emptyMessage="No actions found."
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      query={shown}
    />
  );
};

/**
 * Typing " swap " searches for "swap" once the text has rested for 125 ms. Emptying the field
 * brings back the top list without that wait, because isSearching follows the raw text. The key on
 * the error boundary remounts it for each new query, so that an error from one search doesn't stay
 * on screen for the next.
 */
const DiscoverQuibActionsContent = () => {
  const [text, setText] = useState('');
  // Deferred, so that the previous rows stay until the next have arrived.
  const q = useDeferredValue(useDebouncedValue({ value: text, debounceDuration: 125 }).trim());
  return (
    <>
      <View style={styles.search}>
        <SearchInput placeholder="Search" width="100%" value={text} onChangeText={setText} />
      </View>
      {/* Below the field, which a slow or failed search must not take away. */}
      <Suspense fallback={<FullScreenLoadingIndicator debugName="DiscoverQuibActions" />}>
        <RetryableErrorBoundary key={q} accepts={isScreenLevelError}>
          <Catalogue q={q} isSearching={text !== ''} />
        </RetryableErrorBoundary>
      </Suspense>
    </>
  );
};

export const DiscoverQuibActionsScreen = buildScreen(
  { name: 'DiscoverQuibActions' },
  DiscoverQuibActionsContent,
);

const styles = StyleSheet.create({ search: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 } });
