/** For browsers alone. An entry of their history: the navigation gives each screen's an id. */
type Entry = { id?: string; isCover?: true } | null;

const presses: (() => void)[] = [];

/** The screen that something lies over. Its entry has another one on top, for the browser's back button to take. */
let coveredId: string | undefined;
let onUncovered: (() => void) | undefined;

const readEntry = (): Entry => window.history.state;

const cover = () => {
  const entry = readEntry();
  // Before there are screens, there is nothing to go back from.
  if (coveredId !== undefined || !entry?.id) return;
  coveredId = entry.id;
  window.history.pushState({ ...entry, isCover: true }, '');
};

const uncover = (onDone: () => void) => {
  // What has closed may have led to another screen, whose entry must stay.
  if (!presses.length && coveredId !== undefined && readEntry()?.id === coveredId) {
    onUncovered = onDone;
    window.history.back();
    return;
  }
  if (!presses.length) coveredId = undefined;
  onDone();
};

const onPopState = (event: PopStateEvent) => {
  const entry: Entry = event.state;
  if (coveredId === undefined || entry?.id !== coveredId || entry.isCover) return;
  // The navigation would take it for a way back to another screen.
  event.stopImmediatePropagation();
  coveredId = undefined;
  if (!onUncovered) presses.at(-1)?.();
  else if (presses.length) cover();
  onUncovered?.();
  onUncovered = undefined;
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

/**
 * The browser's back button, and a keyboard's Escape, run the newest handler and do nothing else. Gives what ends that:
 * once it resolves, the history is the navigation's again.
 */
export const takeBackPress = (press: () => void) => {
  presses.push(press);
  // A question on the way back from a screen gets no entry: the navigation still has to return to the screen's.
  if (window.event?.type !== 'popstate') cover();
  return () =>
    new Promise<void>(resolve => {
      presses.splice(presses.indexOf(press), 1);
      if (presses.length) cover();
      setTimeout(uncover, 0, resolve);
    });
};
