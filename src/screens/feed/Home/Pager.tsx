/*
 * Joins a tab bar to the platform's pager and announces the target page before the movement ends.
 * A tab press or a call through the ref goes to `setPage`, which moves the pager and selects at
 * once. A swipe is followed through the scroll events, and `select` runs when `followSwipe` names
 * a target. The platform's own `onPageSelected` comes last and settles which tab is shown as
 * selected.
 */
import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pager as PlatformPager } from '@/platform/Pager';
import type { PagerMethods, PageScrollState } from '@/platform/pagerProps';
import { followSwipe, noSwipe } from './swipe';

export type SelectReason = 'swipe' | 'tab-click';
export type PagerHandle = { setPage: (page: number, reason: SelectReason) => void };

type Tabs = { selectedPage: number; onSelect: (page: number) => void };
type RenderTabBar = { renderTabBar: (tabs: Tabs) => ReactNode };

type PagerProps = RenderTabBar & {
  ref?: Ref<PagerHandle>;
  children: ReactNode;
  initialPage?: number;
  onPageScrollStateChanged?: (state: PageScrollState) => void;
  onPageSelected?: (page: number) => void;
  /** Called as soon as the target page is known. */
  onPageSelecting?: (page: number, reason: SelectReason) => void;
};

const styles = StyleSheet.create({ container: { flex: 1, overflow: 'hidden' }, pages: { flex: 1 } });

/**
 * Calls the render prop in its own component: its arguments use the pager's ref, which `Pager` may not pass
 * to a function during render.
 */
const TabBarSlot = ({ renderTabBar, ...tabs }: RenderTabBar & Tabs) => renderTabBar(tabs);

export const Pager = ({
  ref,
  children,
  initialPage = 0,
  renderTabBar,
  onPageScrollStateChanged,
  onPageSelected,
  onPageSelecting,
}: PagerProps) => {
  const pager = useRef<PagerMethods>(null);
  // A ref, since scroll events are frequent and nothing drawn depends on this value; state would
  // render the pager on every event.
  const swipe = useRef(noSwipe);
  // `initialPage` counts only on mount. A parent that wants another start page must remount the
  // pager or use the ref.
  const [selectedPage, setSelectedPage] = useState(initialPage);

  const select = (page: number, reason: SelectReason) => {
    setSelectedPage(page);
    onPageSelecting?.(page, reason);
  };
  const setPage = (page: number, reason: SelectReason) => {
    pager.current?.setPage(page);
    select(page, reason);
  };
  useImperativeHandle(ref, () => ({ setPage }));

  return (
    <View style={styles.container}>
      <TabBarSlot
        renderTabBar={renderTabBar}
        selectedPage={selectedPage}
        onSelect={page => setPage(page, 'tab-click')}
      />
      <PlatformPager
        pagerRef={pager}
        initialPage={initialPage}
        style={styles.pages}
        onPageScroll={place => {
          const { swipe: next, target } = followSwipe(swipe.current, place);
          swipe.current = next;
          // Dragged from 1.1 to 1.4 and released, the pager reports target 2 at the next place,
          // say 1.5, well before it arrives.
          if (target !== undefined) select(target, 'swipe');
        }}
        onPageScrollStateChanged={state => {
          // `followSwipe` looks for a target only in the `settling` state, so the state must be
          // recorded here as it changes.
          swipe.current = { ...swipe.current, state };
          onPageScrollStateChanged?.(state);
        }}
        onPageSelected={page => {
          // Corrects the tab if the pager ends on a page that was not announced. It doesn't call
          // `onPageSelecting`, so an announced page isn't reported twice.
          setSelectedPage(page);
          onPageSelected?.(page);
        }}
      >
        {children}
      </PlatformPager>
    </View>
  );
};
