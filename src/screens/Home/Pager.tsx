/*
 * Joins a tab bar to the platform's pager and keeps the two in step. A tab press or a call through
 * the ref moves the pager and announces the target at once; a swipe is followed scroll event by
 * scroll event until `followSwipe` names a target. The highlighted tab changes on that target and
 * again when the pager reports its selected page, which has the last word.
 */
import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pager as PlatformPager } from '@/platform/Pager';
import type { PagerMethods, PageScrollState } from '@/platform/pagerProps';
import { followSwipe, noSwipe } from './swipe';

export type SelectReason = 'swipe' | 'tab-click';
export type PagerHandle = { setPage: (page: number, reason: SelectReason) => void };

type PagerProps = {
  ref?: Ref<PagerHandle>;
  children: ReactNode;
  initialPage?: number;
  renderTabBar: (tabs: { selectedPage: number; onSelect: (page: number) => void }) => ReactNode;
  onPageScrollStateChanged?: (state: PageScrollState) => void;
  onPageSelected?: (page: number) => void;
  /** As soon as it is known where the pages go. */
  onPageSelecting?: (page: number, reason: SelectReason) => void;
};

const styles = StyleSheet.create({ container: { flex: 1, overflow: 'hidden' }, pages: { flex: 1 } });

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
  const swipe = useRef(noSwipe);
  const [selectedPage, setSelectedPage] = useState(initialPage);

  // Leaves `selectedPage` alone: the highlight follows from the pager's own events.
  const setPage = (page: number, reason: SelectReason) => {
    pager.current?.setPage(page);
    onPageSelecting?.(page, reason);
  };
  useImperativeHandle(ref, () => ({ setPage }));

  return (
    <View style={styles.container}>
      {renderTabBar({ selectedPage, onSelect: page => setPage(page, 'tab-click') })}
      <PlatformPager
        pagerRef={pager}
        initialPage={initialPage}
        style={styles.pages}
        onPageScroll={place => {
          const { swipe: next, target } = followSwipe(swipe.current, place);
          // Kept in a ref because scroll events come in quick succession: each needs the result of
          // the one before, and storing it must not cause a render.
          swipe.current = next;
          if (target === undefined) return;
          setSelectedPage(target);
          onPageSelecting?.(target, 'swipe');
        }}
        onPageScrollStateChanged={state => {
          // Records the new state beside the swipe's progress, so that the next scroll event is
          // judged with both.
          swipe.current = { ...swipe.current, state };
          onPageScrollStateChanged?.(state);
        }}
        onPageSelected={page => {
          setSelectedPage(page);
          onPageSelected?.(page);
        }}
      >
        {children}
      </PlatformPager>
    </View>
  );
};
