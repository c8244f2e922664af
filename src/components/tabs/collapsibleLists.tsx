import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import { useEffect, useRef } from 'react';
import type { ScrollViewProps } from 'react-native';
import Animated from 'react-native-reanimated';
import { FlashList } from '@/components/lists/FlashList';
import { type PagedListProps, usePagedListProps } from '@/components/lists/PagedList';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { Empty } from '@/components/states/Empty';
import { useTabScroller } from './useTabScroller';

const AnimatedFlashList = Animated.createAnimatedComponent(FlashList) as unknown as typeof FlashList;

/** The props that tie a scroll view to the header can't be overridden. */
type Unmanaged<Props> = Omit<Props, 'ref' | 'onScroll' | 'onContentSizeChange' | 'contentContainerStyle'>;

/** For a tab of `CollapsibleTabs` that isn't a list: a placeholder, an empty state. */
export const CollapsibleTabsScrollView = (props: Unmanaged<ScrollViewProps>) => {
  const { scroller, scrollProps } = useTabScroller(props.refreshControl);
  return <Animated.ScrollView {...props} {...scrollProps} ref={scroller} />;
};

const TabList = <Item,>(props: Unmanaged<FlashListProps<Item>>) => {
  const { scroller, scrollProps } = useTabScroller(props.refreshControl);
  const list = useRef<FlashListRef<Item>>(null);
  useEffect(() => {
    scroller(list.current?.getNativeScrollRef() as unknown as Animated.ScrollView);
  }, [scroller]);
  return (
    <AnimatedFlashList
      {...props}
      {...scrollProps}
      ref={list}
      // Corrections of the scroll offset would move the header.
      maintainVisibleContentPosition={{ disabled: true }}
    />
  );
};

/** A list for a tab of `CollapsibleTabs`. */
export const CollapsibleTabsList = <Item,>(
  props: Unmanaged<FlashListProps<Item>> & Pick<PagedListProps<Item>, 'keyExtractor'>,
) => {
  const rowProps = useRowBoundaries(props);
  return <TabList {...props} {...rowProps} />;
};

/** `PagedList` for a tab of `CollapsibleTabs`. */
export const CollapsibleTabsPagedList = <Item,>(props: Unmanaged<PagedListProps<Item>>) => {
  const listProps = usePagedListProps(props);
  if (props.items.length) return <TabList {...listProps} />;
  return (
    <CollapsibleTabsScrollView refreshControl={props.refreshControl}>
      <Empty
        justify="start"
        icon={props.emptyIcon}
        message={props.emptyMessage}
        refresh={props.query.refetch}
      />
    </CollapsibleTabsScrollView>
  );
};
