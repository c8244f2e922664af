import { type TapWatcher, watchTaps } from '@/platform/watchTaps';

/** In milliseconds. */
export const restTime = 700;

/** A phone doesn't report the end of a tap when what it began on has gone by then. */
const longestTap = 5000;

/**
 * Tells a deliberate press from one that was meant for something else: what was there before a sheet opened, or
 * moved under the finger. A press counts if nothing in the app had moved or been tapped for a while when it began.
 * Costs nothing while no control has joined.
 */
export const createTapGuard = (watch: (watcher: TapWatcher) => () => void) => {
  const members = new Set<(isOpen: boolean) => void>();
  let stopWatching = () => {};
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isOpen = false;
  let isDown = false;
  /** The latest tap began while the guard was open. */
  let isTapMeant = false;

  const report = () => {
    for (const show of members) show(isOpen);
  };

  const wait = () => {
    clearTimeout(timer);
    if (!members.size) return;
    timer = setTimeout(() => {
      isOpen = true;
      isTapMeant = false;
      report();
    }, restTime);
  };

  /** Call when something has moved. */
  const restart = () => {
    isOpen = false;
    isTapMeant = false;
    if (!isDown) wait();
    report();
  };

  const watcher: TapWatcher = {
    onStart: () => {
      clearTimeout(timer);
      timer = setTimeout(watcher.onEnd, longestTap);
      isTapMeant = isOpen && !isDown;
      isDown = true;
      // Until it ends, a tap that counts changes nothing on screen.
      if (isTapMeant) return;
      isOpen = false;
      report();
    },
    onEnd: () => {
      isDown = false;
      isOpen = false;
      wait();
      // After the press that the tap makes.
      setTimeout(report);
    },
    onCancel: () => {
      isDown = false;
      clearTimeout(timer);
      if (!isOpen) wait();
    },
    // A tap that also moves the focus is no return.
    onReturn: () => {
      if (!isDown) restart();
    },
  };

  return {
    restart,
    /** Whether the press that is being handled counts. */
    accepts: () => isOpen || isTapMeant,
    /** For a control's time on screen. `show` is told when it should look enabled, which it shouldn't at first. */
    join: (show: (isOpen: boolean) => void) => {
      if (!members.size) stopWatching = watch(watcher);
      members.add(show);
      restart();
      return () => {
        members.delete(show);
        if (members.size) return;
        stopWatching();
        clearTimeout(timer);
        isDown = false;
      };
    },
  };
};

export const tapGuard = createTapGuard(watchTaps);
