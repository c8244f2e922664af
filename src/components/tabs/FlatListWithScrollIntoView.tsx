/*
 * Lays out tabs in a horizontal row and scrolls just far enough to show the selected one. Items
 * report their position and the bar its width as they are laid out. An effect compares these with
 * the current scroll offset once both are known.
 */
import { type ComponentRef, type ReactNode, useEffect, useRef, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

type Span = { x: number; width: number };

/** The nearest scroll offset that shows the whole item, or undefined if it is already in view. */
export const getOffsetToReveal = (item: Span, viewport: Span) => {
  // The item starts left of the view, so its left edge sets the offset.
  if (item.x < viewport.x) return item.x;
  // Lines up the right edges. An item at 300 that is 100 wide, in a view 350 wide, gives 50.
  const offset = item.x + item.width - viewport.width;
  // The smaller value keeps the start of an overlong item visible: at 200, 400 wide, in a view of
  // 300, it gives 200 and not 300.
  return offset > viewport.x ? Math.min(offset, item.x) : undefined;
};

type FlatListWithScrollIntoViewProps<Item> = {
  selectedKey?: string;
  data: readonly Item[];
  renderItem: (info: { item: Item; isActive: boolean }) => ReactNode;
  contentContainerStyle?: StyleProp<ViewStyle>;
};

// The padding keeps the pills' dots from being clipped.
const styles = StyleSheet.create({
  bar: { flexGrow: 0 },
  content: { alignItems: 'center', paddingVertical: 4 },
});

/** A horizontal row of tabs that keeps the selected one in view. */
export const FlatListWithScrollIntoView = <Item extends { key: string }>({
  selectedKey,
  data,
  renderItem,
  contentContainerStyle,
}: FlatListWithScrollIntoViewProps<Item>) => {
  const bar = useRef<ComponentRef<typeof ScrollView>>(null);
  // A ref, so that scrolling causes no renders and the effect still reads the latest offset.
  const offset = useRef(0);
  const [width, setWidth] = useState(0);
  const [spans, setSpans] = useState<Readonly<Record<string, Span>>>({});
  const selected = selectedKey === undefined ? undefined : spans[selectedKey];

  // Runs when the selection, its measured span or the bar's width changes, but not on scrolling,
  // so users can scroll the selected tab out of view. A width of 0 means not yet measured.
  useEffect(() => {
    const x = selected && width ? getOffsetToReveal(selected, { x: offset.current, width }) : undefined;
    if (x !== undefined) bar.current?.scrollTo({ x, animated: true });
  }, [selected, width]);

  return (
    <ScrollView
      ref={bar}
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={event => {
        offset.current = event.nativeEvent.contentOffset.x;
      }}
      onLayout={event => setWidth(event.nativeEvent.layout.width)}
      style={styles.bar}
      contentContainerStyle={[styles.content, contentContainerStyle]}
    >
      {data.map(item => (
        <View
          key={item.key}
          onLayout={({ nativeEvent: { layout } }) => setSpans(known => ({ ...known, [item.key]: layout }))}
        >
          {renderItem({ item, isActive: item.key === selectedKey })}
        </View>
      ))}
    </ScrollView>
  );
};
