/*
 * Draws the scrollable strip of feed tabs and keeps the selected one in view. Each tab reports its
 * horizontal position after layout; the strip stores these by index, and an effect scrolls to the
 * position of the selected tab. The selection itself belongs to the parent, which learns of
 * presses through the callbacks.
 */
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { getTabStripHeight } from '@/components/feed/shell/useHeaderOffset';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useUnseenFeeds } from '@/state/Unseen';
import type { PinnedFeedInfo } from './homePages';

const styles = StyleSheet.create({
  strip: { paddingHorizontal: 6 },
  tab: { paddingHorizontal: 10, justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  dot: { position: 'absolute', top: 1, right: -7, width: 6, height: 6, borderRadius: 3 },
  underline: { position: 'absolute', left: 10, right: 10, bottom: 0, height: 3, borderRadius: 2 },
});

/**
 * Keeps the end of the preceding tab visible as a hint that the strip goes on. A tab at 120 is
 * scrolled to 100; one at 6 would give -14, which is raised to 0.
 */
const spaceBeforeSelected = 20;

const Tab = ({
  page,
  isSelected,
  onPress,
  onPlace,
}: {
  page: PinnedFeedInfo;
  isSelected: boolean;
  onPress: () => void;
  onPlace: (x: number) => void;
}) => {
  const { colors } = useTheme();
  const { channelFeedsUnseenStatus } = useUnseenFeeds();
  // The shared status wins whenever it has a value, even `false`, so a feed marked as seen loses
  // its dot although the fetched page still says otherwise. The page's own flag counts only when
  // there is no status.
  const hasNews = channelFeedsUnseenStatus.get(page.key)?.hasNewItems ?? page.viewerContext.hasUnseenItems;
  return (
    <Pressable
      accessibilityRole="tab"
      aria-selected={isSelected}
      accessibilityLabel={hasNews ? `${page.key}, new quibs` : page.key}
      onPress={onPress}
      onLayout={event => onPlace(event.nativeEvent.layout.x)}
      style={({ pressed }) => [styles.tab, pressed && styles.pressed]}
    >
      <View>
        <Text2 weight="semibold" color={isSelected ? 'default' : 'faint'}>
          {page.key}
        </Text2>
        {hasNews && <View style={[styles.dot, { backgroundColor: colors.actionPrimary }]} />}
      </View>
      {isSelected && <View style={[styles.underline, { backgroundColor: colors.textLink }]} />}
    </Pressable>
  );
};

type TabBarProps = {
  items: readonly PinnedFeedInfo[];
  selectedPage: number;
  onSelect: (page: number) => void;
  onPressSelected: (page: number) => void;
};

export const TabBar = ({ items, selectedPage, onSelect, onPressSelected }: TabBarProps) => {
  const { fontScale } = useWindowDimensions();
  const strip = useRef<ComponentRef<typeof ScrollView>>(null);
  const [places, setPlaces] = useState<Readonly<Record<number, number>>>({});
  const place = places[selectedPage];

  // `place` is undefined until the selected tab has been laid out. Depending on it, and not on the
  // index, also scrolls once that layout arrives or when the tab shifts.
  useEffect(() => {
    if (place !== undefined)
      strip.current?.scrollTo({ x: Math.max(0, place - spaceBeforeSelected), animated: true });
  }, [place]);

  return (
    <ScrollView
      ref={strip}
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      style={{ height: getTabStripHeight(fontScale), flexGrow: 0 }}
      contentContainerStyle={styles.strip}
    >
      {items.map((page, index) => (
        <Tab
          key={page.key}
          page={page}
          isSelected={index === selectedPage}
          onPress={() => {
            onSelect(index);
            // `selectedPage` is the value from the last render, so a press that switches tabs
            // calls `onSelect` alone, while a press on the selected tab calls both.
            if (index === selectedPage) onPressSelected(index);
          }}
          onPlace={x => setPlaces(known => ({ ...known, [index]: x }))}
        />
      ))}
    </ScrollView>
  );
};
