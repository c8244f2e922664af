import { useEffect, useEffectEvent } from 'react';

/** An entry of the browser's history. The navigation gives each screen's an id. */
type Entry = { id?: string; isCover?: true } | null;

const presses: (() => void)[] = [];

/** The screen that something lies over. Its entry has another one on top, for the browser's back button to take. */
let coveredId: string | undefined;
let isUncovering = false;

const readEntry = (): Entry => window.history.state;

const cover = () => {
  if (coveredId !== undefined) return;
  coveredId = readEntry()?.id;
  window.history.pushState({ ...readEntry(), isCover: true }, '');
};

const uncover = () => {
  if (presses.length) return;
  // What has closed may have led to another screen, whose entry must stay.
  isUncovering = coveredId !== undefined && readEntry()?.id === coveredId;
  if (isUncovering) window.history.back();
  else coveredId = undefined;
};

const onPopState = (event: PopStateEvent) => {
  const entry: Entry = event.state;
  if (coveredId === undefined || entry?.id !== coveredId || entry.isCover) return;
  // The navigation would take it for a way back to another screen.
  event.stopImmediatePropagation();
  coveredId = undefined;
  if (!isUncovering) presses.at(-1)?.();
  else if (presses.length) cover();
  isUncovering = false;
};

const onKeyDown = (event: KeyboardEvent) => {
  if (!presses.length || event.key !== 'Escape' || event.isComposing) return;
  // An alert over the page takes the key for itself.
  if (event.target instanceof Element && event.target.closest('dialog')) return;
  event.preventDefault();
  presses.at(-1)?.();
};

// Text fields keep their keys from whoever listens around them, so that these are caught on their way down.
window.addEventListener('keydown', onKeyDown, { capture: true });
window.addEventListener('popstate', onPopState, { capture: true });

/** The browser's back button, and a keyboard's Escape, run the newest handler and do nothing else. */
export const useBackPress = (handler: (() => void) | undefined) => {
  const isActive = handler !== undefined;
  const press = useEffectEvent(() => handler?.());
  useEffect(() => {
    if (!isActive) return;
    const own = () => press();
    presses.push(own);
    cover();
    return () => {
      presses.splice(presses.indexOf(own), 1);
      if (presses.length) cover();
      else setTimeout(uncover, 0);
    };
  }, [isActive]);
};
