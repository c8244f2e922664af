/** Web only. The state of a history entry; the navigation gives each screen's entry an id. */
type Entry = { id?: string; isCover?: true } | null;

const presses: (() => void)[] = [];

/**
 * The id of the screen under an overlay. An extra history entry is pushed on top of it for the back button to
 * pop.
 */
let coveredId: string | undefined;
let onUncovered: (() => void) | undefined;

const readEntry = (): Entry => window.history.state;

let releaseWrites: (() => void) | undefined;

/**
 * A step back is asynchronous, and would undo the entry of a screen that opens while it is under way. Such writes
 * wait until it has arrived.
 */
const holdWrites = () => {
  const { history } = window;
  const { pushState, replaceState } = history;
  const writes: (() => void)[] = [];
  const hold =
    (write: History['pushState']): History['pushState'] =>
    (...entry) =>
      void writes.push(() => write.apply(history, entry));
  Object.assign(history, { pushState: hold(pushState), replaceState: hold(replaceState) });
  releaseWrites = () => {
    releaseWrites = undefined;
    Object.assign(history, { pushState, replaceState });
    for (const write of writes) write();
  };
};

const cover = () => {
  const entry = readEntry();
  // There is nothing to go back from before the first screen mounts.
  if (coveredId !== undefined || !entry?.id) return;
  coveredId = entry.id;
  window.history.pushState({ ...entry, isCover: true }, '');
};

const uncover = (onDone: () => void) => {
  // Overlays that close together share one step back; a second would leave the screen.
  const waiting = onUncovered;
  if (waiting) {
    onUncovered = () => {
      waiting();
      onDone();
    };
    return;
  }
  // Closing the overlay may have opened another screen, whose entry must stay.
  if (!presses.length && coveredId !== undefined && readEntry()?.id === coveredId) {
    onUncovered = onDone;
    holdWrites();
    window.history.back();
    return;
  }
  if (!presses.length) coveredId = undefined;
  onDone();
};

const onPopState = (event: PopStateEvent) => {
  const entry: Entry = event.state;
  releaseWrites?.();
  if (coveredId === undefined || entry?.id !== coveredId || entry.isCover) return;
  // Otherwise the navigation would treat it as going back to another screen.
  event.stopImmediatePropagation();
  coveredId = undefined;
  if (!onUncovered) presses.at(-1)?.();
  else if (presses.length) cover();
  onUncovered?.();
  onUncovered = undefined;
};

let pressEscape: (() => void) | undefined;

/** Sets what the Escape key does while no overlay takes it. */
export const onEscape = (listener: (() => void) | undefined) => {
  pressEscape = listener;
};

const onKeyDown = (event: KeyboardEvent) => {
  const press = presses.at(-1) ?? pressEscape;
  if (!press || event.key !== 'Escape' || event.isComposing) return;
  // An open alert handles the key itself.
  if (event.target instanceof Element && event.target.closest('dialog')) return;
  event.preventDefault();
  press();
};

let isListening = false;

/**
 * To be called before the navigation mounts. Browsers run history listeners in the order in which they were added, and if
 * the navigation's came first, closing a sheet would also close the screen that it opened.
 */
export const listenForBackPress = () => {
  if (isListening) return;
  isListening = true;
  // Text inputs stop key events from bubbling, so listen in the capture phase.
  window.addEventListener('keydown', onKeyDown, { capture: true });
  window.addEventListener('popstate', onPopState);
};

/**
 * Routes the browser's back button and the Escape key to the newest handler only. Returns a release function,
 * which resolves once the history is restored.
 */
export const takeBackPress = (press: () => void) => {
  listenForBackPress();
  presses.push(press);
  // Push no entry for a confirmation opened during `popstate`: the navigation still has to restore the
  // screen's entry.
  if (window.event?.type !== 'popstate') cover();
  return () =>
    new Promise<void>(resolve => {
      presses.splice(presses.indexOf(press), 1);
      if (presses.length) cover();
      setTimeout(uncover, 0, resolve);
    });
};
