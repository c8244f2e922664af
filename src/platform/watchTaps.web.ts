import type { TapWatcher } from './tapWatcher';

export const tapSource = {};

const textFields = 'input, textarea, [contenteditable]';

/** Enter and the space bar press the focused control. In a text field they are only typed. */
const isPress = ({ key, target }: KeyboardEvent) =>
  (key === 'Enter' || key === ' ') && !(target instanceof Element && target.matches(textFields));

/** The menu that a right click opens may keep its end from us. */
const isTap = ({ button }: PointerEvent) => button === 0;

/** In milliseconds. */
const lookInterval = 100;

/**
 * Looks whether the window is back in front. No event tells while a page in a frame holds the focus: it could lay a window
 * of its own over a control, and close that at the first click of two.
 */
const createLookForReturn = (onReturn: () => void) => {
  let wasInFront = document.hasFocus();
  return () => {
    const isInFront = document.hasFocus();
    if (isInFront && !wasInFront) onReturn();
    wasInFront = isInFront;
  };
};

export const watchTaps = ({ onStart, onEnd, onCancel, onReturn }: TapWatcher) => {
  const stop = new AbortController();
  const first = { capture: true, signal: stop.signal };
  const lookForReturn = createLookForReturn(onReturn);
  const timer = setInterval(lookForReturn, lookInterval);
  let hasFoundFrame = false;
  const onPointerDown = (event: PointerEvent) => {
    lookForReturn();
    // A page that holds the focus can lay a picker over a control too. Only once: some take the focus back after each tap.
    if (!hasFoundFrame && document.activeElement instanceof HTMLIFrameElement) {
      hasFoundFrame = true;
      onReturn();
    }
    if (isTap(event)) onStart();
  };
  window.addEventListener('pointerdown', onPointerDown, first);
  window.addEventListener('pointerup', event => isTap(event) && onEnd(), first);
  window.addEventListener('pointercancel', onCancel, first);
  window.addEventListener('keydown', event => isPress(event) && onStart(event.repeat), first);
  window.addEventListener('keyup', event => isPress(event) && onEnd(), first);
  // Not captured, or the focus of every element would count.
  window.addEventListener('blur', onCancel, { signal: stop.signal });
  window.addEventListener('focus', onReturn, { signal: stop.signal });
  window.addEventListener('resize', onReturn, { signal: stop.signal });
  return () => {
    stop.abort();
    clearInterval(timer);
  };
};
