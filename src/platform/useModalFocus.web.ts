/*
 * Keeps a stack of open overlays, of which the newest holds the focus: a page-wide `focusin`
 * listener pulls back focus that lands outside it.
 */
import { type RefObject, useEffect } from 'react';
import type { HostInstance } from 'react-native';

const layers: HTMLElement[] = [];

const enter = (layer: HTMLElement) => {
  // Makes a plain element focusable from code while keeping it out of the Tab order.
  layer.tabIndex = -1;
  layer.style.outline = 'none';
  layer.focus({ preventScroll: true });
};

document.addEventListener('focusin', ({ target }) => {
  const layer = layers.at(-1);
  // Alerts are above all layers and may take focus.
  if (layer && target instanceof Element && !layer.contains(target) && !target.closest('dialog'))
    enter(layer);
});

/** Traps keyboard focus in an overlay, and restores it when the overlay closes. */
export const useModalFocus = (layer: RefObject<HostInstance | null>, isModal: boolean) => {
  useEffect(() => {
    const element = layer.current as unknown as HTMLElement | null;
    if (!element || !isModal) return;
    const opener = document.activeElement;
    layers.push(element);
    // Focus already inside, such as in a text input, stays there.
    if (!element.contains(opener)) enter(element);
    return () => {
      // Must come before the opener is focused, or the `focusin` listener would pull the focus
      // back into this layer.
      layers.splice(layers.indexOf(element), 1);
      const shouldRestoreFocus =
        element.contains(document.activeElement) || document.activeElement === document.body;
      if (shouldRestoreFocus && opener instanceof HTMLElement) opener.focus({ preventScroll: true });
    };
  }, [layer, isModal]);
};
