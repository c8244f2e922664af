/*
 * Wraps the native pager view and unpacks its events, so that callers receive plain numbers and
 * states instead of native events.
 */
import { useImperativeHandle, useRef } from 'react';
import PagerView from 'react-native-pager-view';
import type { PagerProps } from './pagerProps';

/** Horizontally swipeable pages. */
export const Pager = ({
  pagerRef,
  initialPage = 0,
  onPageSelected,
  onPageScroll,
  onPageScrollStateChanged,
  ...props
}: PagerProps) => {
  const view = useRef<PagerView>(null);

  useImperativeHandle(pagerRef, () => ({
    // Animates unless told otherwise; the native view has a separate method for jumping. Before
    // the view is mounted, a call does nothing.
    setPage: (page, isAnimated = true) =>
      isAnimated ? view.current?.setPage(page) : view.current?.setPageWithoutAnimation(page),
  }));

  return (
    <PagerView
      {...props}
      ref={view}
      initialPage={initialPage}
      onPageSelected={event => onPageSelected?.(event.nativeEvent.position)}
      onPageScroll={event => onPageScroll?.(event.nativeEvent.position + event.nativeEvent.offset)}
      onPageScrollStateChanged={event => onPageScrollStateChanged?.(event.nativeEvent.pageScrollState)}
    />
  );
};
