import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { ScrollEvent, ScrollPhases } from './scrollPhases';

const isList = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

const listAround = (target: EventTarget | null) => {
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
    const listeners = new AbortController();
    const options = { signal: listeners.signal, passive: true, capture: true };

    const take = (event: Event) => {
      const list = isMoving ? null : listAround(event.target);
      if (!list || (event instanceof WheelEvent && !canScroll(list, event.deltaY))) return;
      isMoving = true;
      begin(placeOf(list));
    };
    const endDrag = () => {
      isMoving = false;
    };
    element.addEventListener('touchstart', endDrag, options);
    element.addEventListener('touchmove', take, options);
    element.addEventListener('wheel', take, options);
    element.addEventListener(
      'scrollend',
      event => {
        endDrag();
        if (event.target instanceof Element && isList(event.target)) end(placeOf(event.target));
      },
      options,
    );
    return () => listeners.abort();
  }, [container]);
};
