/*
 * Lays the pages out in a horizontally scrolling row and lets its scroll position decide which
 * page is current. Touch, wheel, mouse drag and setPage all just move that row; onScroll then
 * derives the position, the state and the selected page. Refs rather than React state hold the
 * page, drag, touch and destination, so scrolling causes no render here. setPage must note its
 * destination before it scrolls, because the scroll events are judged against it.
 */
import { Children, type PointerEvent, useEffect, useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';
import type { PagerProps, PageScrollState } from './pagerProps';

const fill = { position: 'absolute', inset: 0 } as const;

/** A scroll-snap pager that can also be dragged with a mouse. */
export const Pager = ({
  children,
  initialPage = 0,
  scrollEnabled = true,
  style,
  pagerRef,
  onPageSelected,
  onPageScroll,
  onPageScrollStateChanged,
}: PagerProps) => {
  const row = useRef<HTMLDivElement>(null);
  // The page last at rest. It starts as the initial page, so the first scroll there reports no
  // selection.
  const page = useRef(initialPage);
  const drag = useRef<{ x: number; left: number; hasMoved: boolean }>(null);
  const isTouched = useRef(false);
  /** The target of a programmatic scroll; pages passed on the way aren't selected. */
  const destination = useRef<number>(null);
  const state = useRef<PageScrollState>('idle');

  const changeState = (next: PageScrollState) => {
    if (next === state.current) return;
    state.current = next;
    onPageScrollStateChanged?.(next);
  };

  const scrollTo = (target: number, behavior: ScrollBehavior) =>
    row.current?.scrollTo({ left: target * row.current.clientWidth, behavior });

  useImperativeHandle(pagerRef, () => ({
    setPage: (target, isAnimated = true) => {
      // For the current page neither state nor destination changes, but the scroll still runs and
      // straightens a row that is between pages.
      if (target !== page.current) {
        changeState('settling');
        destination.current = target;
      }
      scrollTo(target, isAnimated ? 'smooth' : 'instant');
    },
  }));

  useEffect(() => {
    const element = row.current;
    if (!element) return;
    // The first callback scrolls to the initial page; later ones keep the page in place on resize.
    const observer = new ResizeObserver(() =>
      element.scrollTo({ left: page.current * element.clientWidth, behavior: 'instant' }),
    );
    observer.observe(element);
    return () => observer.disconnect();
  }, []);

  const onScroll = () => {
    const element = row.current;
    if (!element?.clientWidth) return;
    const position = element.scrollLeft / element.clientWidth;
    const nearest = Math.round(position);
    // With a width of 400, a scrollLeft of 798 gives 1.995, which is at rest on page 2; 600 gives
    // 1.5, which isn't. On the way from 0 to 2, page 1 doesn't count, since the destination is 2.
    const isAtRest =
      Math.abs(position - nearest) <= 0.01 &&
      (destination.current === null || destination.current === nearest);
    // A wheel or trackpad scrolls without a touch, and also starts in the dragging state.
    if (isTouched.current || drag.current || state.current === 'idle') {
      if (!isAtRest) changeState('dragging');
    } else if (!isAtRest) changeState('settling');
    onPageScroll?.(position);
    if (!isAtRest) return;
    destination.current = null;
    // While a finger or the mouse holds the row, a page can be selected without the state turning
    // idle.
    if (!isTouched.current && !drag.current) changeState('idle');
    if (nearest === page.current) return;
    page.current = nearest;
    onPageSelected?.(nearest);
  };

  const onPointerDown = (event: PointerEvent) => {
    if (event.pointerType !== 'mouse' || event.button !== 0 || !scrollEnabled || !row.current) return;
    drag.current = { x: event.clientX, left: row.current.scrollLeft, hasMoved: false };
  };

  const onPointerMove = (event: PointerEvent) => {
    const element = row.current;
    if (!drag.current || !element) return;
    const distance = event.clientX - drag.current.x;
    // Below 8 pixels the press stays a click, so the pointer isn't captured.
    if (!drag.current.hasMoved && Math.abs(distance) < 8) return;
    if (!drag.current.hasMoved) {
      drag.current.hasMoved = true;
      element.setPointerCapture(event.pointerId);
      // Mandatory snapping would fight the positions set on each move.
      element.style.scrollSnapType = 'none';
    }
    element.scrollLeft = drag.current.left - distance;
  };

  const onPointerUp = (event: PointerEvent) => {
    const element = row.current;
    if (!drag.current || !element) return;
    const { hasMoved, left, x } = drag.current;
    // Cleared before the scroll, whose events then count as settling, not dragging.
    drag.current = null;
    if (!hasMoved) return;
    const distance = x - event.clientX;
    // At a width of 400, moving 100 pixels to the left exceeds 80 and turns one page on; moving 60
    // returns to the page where the drag began.
    const turned = Math.abs(distance) > element.clientWidth / 5 ? Math.sign(distance) : 0;
    scrollTo(Math.round(left / element.clientWidth) + turned, 'smooth');
    // Snapping stays off for a while, to give the smooth scroll time to run.
    setTimeout(() => {
      element.style.scrollSnapType = 'x mandatory';
    }, 400);
  };

  return (
    <View style={[{ flex: 1 }, style]}>
      <div
        ref={row}
        onScroll={onScroll}
        onScrollEnd={() => {
          destination.current = null;
          onScroll();
        }}
        onTouchStart={() => {
          isTouched.current = true;
        }}
        onTouchEnd={() => {
          isTouched.current = false;
        }}
        onTouchCancel={() => {
          isTouched.current = false;
        }}
        onPointerDown={onPointerDown}
        onPointerMove={onPointerMove}
        onPointerUp={onPointerUp}
        onPointerCancel={onPointerUp}
        style={{
          ...fill,
          display: 'flex',
          overflowX: scrollEnabled ? 'auto' : 'hidden',
          overflowY: 'hidden',
          scrollSnapType: 'x mandatory',
          scrollbarWidth: 'none',
        }}
      >
        {Children.map(children, child => (
          <div
            style={{
              position: 'relative',
              display: 'flex',
              flex: '0 0 100%',
              minWidth: 0,
              scrollSnapAlign: 'start',
              scrollSnapStop: 'always',
            }}
          >
            {child}
          </div>
        ))}
      </div>
    </View>
  );
};
