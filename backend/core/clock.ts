import { defineState, type State } from './state';

const clockOf = defineState(() => ({ last: 0 }));

/** The current time, never the same twice: the order of feeds and inboxes depends on it, as do read marks. */
export const tick = (state: State) => {
  const clock = clockOf(state);
  clock.last = Math.max(Date.now(), clock.last + 1);
  return clock.last;
};
