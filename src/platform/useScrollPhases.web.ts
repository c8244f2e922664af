import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { ScrollEvent, ScrollPhases } from './scrollPhases';

const isList = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

export const listAround = (target: EventTarget | null) => {
  let element = target instanceof Element ? target : null;
  while (element && !isList(element)) element = element.parentElement;
  return element;
};

/** A list at its end doesn't scroll, so no scroll-end event would follow. */
const canScroll = (list: Element, by: number) =>
  by < 0 ? list.scrollTop > 0 : list.scrollTop + list.clientHeight < list.scrollHeight - 1;

const placeOf = (list: Element) => ({ contentOffset: { y: list.scrollTop } });

/**
 * Browsers only emit scroll events. This derives drag and momentum events from touch and wheel input for all
 * lists in the container.
 */
export const useScrollPhases = (container: RefObject<unknown>, phases: ScrollPhases) => {
  const begin = useEffectEvent((event: ScrollEvent) => phases.onBeginDrag?.(event));
  const end = useEffectEvent((event: ScrollEvent) => phases.onMomentumEnd?.(event));

  useEffect(() => {
    const element = container.current as HTMLElement | null;
    if (!element) return;
    let isMoving = false;
    let hasBegun = false;
    // The browser may scroll before it delivers the wheel event, so `scrollTop` can't tell where a drag began.
    const lastOffsets = new WeakMap<EventTarget, number>();
    const listeners = new AbortController();
    const options = { signal: listeners.signal, passive: true, capture: true };

    const take = (event: Event) => {
      const list = isMoving ? null : listAround(event.target);
      if (!list || (event instanceof WheelEvent && !canScroll(list, event.deltaY))) return;
      isMoving = true;
      hasBegun = true;
      begin({ contentOffset: { y: lastOffsets.get(list) ?? 0 } });
    };
    const endDrag = () => {
      isMoving = false;
    };
    const rememberOffset = ({ target }: Event) => {
      if (target instanceof Element) lastOffsets.set(target, target.scrollTop);
    };
    element.addEventListener('scroll', rememberOffset, options);
    element.addEventListener('touchstart', endDrag, options);
    element.addEventListener('touchmove', take, options);
    element.addEventListener('wheel', take, options);
    element.addEventListener(
      'scrollend',
      event => {
        endDrag();
        if (!hasBegun || !(event.target instanceof Element) || !isList(event.target)) return;
        hasBegun = false;
        end(placeOf(event.target));
      },
      options,
    );
    return () => listeners.abort();
  }, [container]);
};
