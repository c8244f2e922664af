/*
 * Shows a sheet for choosing an emoji reaction to the message held in the shared take-action
 * state. The emoji table is loaded when the picker mounts, extended with the user's recent
 * reactions, and flattened into heading and emoji rows for one recycled list. A press travels up
 * through `onPick` to the prompt, which toggles that emoji on the message. Toggling also clears
 * the shared message, so the prompt is no longer wanted, and unmounting releases the prompt's key
 * if it is still the active one.
 */
import { useBottomSheetScrollableCreator } from '@gorhom/bottom-sheet';
import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Press } from '@/components/buttons/Press';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { SearchInput } from '@/components/fields/SearchInput';
import { NestedScrollView } from '@/components/layout/NestedScrollView';
import { FlashList } from '@/components/lists/FlashList';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useDirectQuibToTakeAction } from '@/state/directQuibs/DirectQuibToTakeAction';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { directQuibReactionPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import { type EmojiGroup, type EmojiRow, emojiRows, emojisPerRow, withRecent } from './emojiRows';
import { useToggleReaction } from './useToggleReaction';

type OnPick = { onPick: (emoji: string) => void };

/**
 * The dynamic import puts off evaluating the emoji table until the picker asks for it, so
 * importing this module does not filter the whole data set.
 */
const loadEmojiGroups = async () => (await import('./emojiTable')).emojiGroups;

/**
 * A string is a heading and an array is a line of cells, the same test that `getItemType` uses to
 * keep the two kinds in separate recycling pools. A last line with fewer than seven emoji stays
 * aligned to the left, because each cell has a fixed share of the width.
 */
const Row = ({ row, onPick }: OnPick & { row: EmojiRow }) =>
  typeof row === 'string' ? (
    <Text2 role="heading" size="sm" weight="semibold" color="muted" style={styles.heading}>
      {row}
    </Text2>
  ) : (
    <View style={styles.row}>
      {row.map(({ emoji, name }, column) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: lets a recycled row keep its cells
        <Press key={column} accessibilityLabel={name} style={styles.cell} onPress={() => onPick(emoji)}>
          <Text2 size="3xl">{emoji}</Text2>
        </Press>
      ))}
    </View>
  );

/**
 * The category strip finds its target by looking up the group's name in `rows`, which works
 * because headings are plain strings there. A search yields rows without headings, so the strip is
 * taken away once the search holds more than spaces. The first group gets the clock because
 * `withRecent` puts the recent emoji at index 0; the others show their own first emoji.
 */
const EmojiGrid = ({ groups, onPick }: OnPick & { groups: EmojiGroup[] }) => {
  const { atoms } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const [search, setSearch] = useState('');
  const list = useRef<FlashListRef<EmojiRow>>(null);
  const SheetScrollView = useBottomSheetScrollableCreator();
  // Without a search, a group of 10 emoji becomes three rows: its heading, a line of 7 and a line
  // of 3.
  const rows = emojiRows(groups, search);
  const changeSearch = (text: string) => {
    setSearch(text);
    // New results replace the rows under the same list, so an offset kept from further down would
    // hide the best part of a shorter result.
    list.current?.scrollToTop();
  };

  return (
    <>
      <View style={styles.search}>
        <SearchInput placeholder="Search" align="left" value={search} onChangeText={changeSearch} />
      </View>
      <FlashList
        ref={list}
        data={rows}
        getItemType={row => typeof row}
        maintainVisibleContentPosition={{ disabled: true }}
        keyboardShouldPersistTaps="handled"
        renderScrollComponent={SheetScrollView}
        renderItem={({ item }) => <Row row={item} onPick={onPick} />}
        ListEmptyComponent={<Empty icon="smiley" message="No emoji found" justify="start" />}
      />
      {!search.trim() && (
        <View style={[atoms.borderT, { paddingBottom: bottom }]}>
          <NestedScrollView horizontal showsHorizontalScrollIndicator={false}>
            {groups.map(({ name, emojis: [first] }, index) => (
              <Press
                key={name}
                accessibilityLabel={name}
                style={styles.category}
                onPress={() => list.current?.scrollToIndex({ index: rows.indexOf(name) })}
              >
                <Text2 size="xl">{index ? first?.emoji : '🕘'}</Text2>
              </Press>
            ))}
          </NestedScrollView>
        </View>
      )}
    </>
  );
};

const EmojiPicker = ({ onPick }: OnPick) => {
  const { atoms } = useTheme();
  const { recentReactions } = useDirectQuibToTakeAction();
  const [groups, setGroups] = useState<EmojiGroup[]>();
  // `groups` stays undefined until the import succeeds, and that is what separates the grid from
  // the loading and failure views. The retry button runs this same action again.
  const { run: load, error } = useAsyncAction(() => loadEmojiGroups().then(setGroups));
  useOnMount(() => void load());
  // Recent emoji are merged at render and not stored in `groups`, so a change to them needs no
  // second load of the table.
  if (groups) return <EmojiGrid groups={withRecent(groups, recentReactions)} onPick={onPick} />;
  return error ? (
    <LoadFailureIndicator retry={load} style={atoms.flex1} />
  ) : (
    <LoadingIndicator style={atoms.flex1} />
  );
};

/** The full emoji picker. It lives in the overlay and closes with it. */
export const DirectQuibReactionPrompt = () => {
  const { directQuib } = useDirectQuibToTakeAction();
  const { getActiveGlobalPromptKey, hideGlobalPrompt } = useGlobalPrompts();
  const toggle = useToggleReaction();

  // A key left active would open the picker with the next overlay.
  const releaseKey = useEffectEvent(() => {
    // The key is compared first so that closing this picker does not hide another prompt that has
    // become active in the meantime.
    if (getActiveGlobalPromptKey() === directQuibReactionPromptKey) hideGlobalPrompt();
  });
  // The empty dependency list makes this cleanup run on unmount and not between renders; the
  // effect event still sees the latest prompt functions at that point.
  useEffect(() => () => releaseKey(), []);

  // The message can be cleared while the sheet is still on screen, so a pick checks `directQuib`
  // again and does nothing without one.
  return (
    <GlobalPrompt storageKey={directQuibReactionPromptKey} isWanted={!!directQuib} snapPoints={['70%']}>
      <EmojiPicker onPick={emoji => directQuib && toggle(directQuib, emoji)} />
    </GlobalPrompt>
  );
};

/**
 * Seven cells at 100 / 7, about 14.29% each, fill a line exactly, so the width follows
 * `emojisPerRow` if that changes.
 */
const styles = StyleSheet.create({
  search: { paddingHorizontal: sizes.s4, paddingBottom: sizes.s2 },
  heading: { paddingHorizontal: sizes.s4, paddingTop: sizes.s3, paddingBottom: sizes.s1 },
  row: { flexDirection: 'row', paddingHorizontal: sizes.s1 },
  cell: { width: `${100 / emojisPerRow}%`, height: 48, alignItems: 'center', justifyContent: 'center' },
  category: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
