/** Everything the backend remembers between two resets. Areas reach their share through `defineState`. */
export type State = { slices: Map<object, unknown>; cleanUps: (() => unknown)[] };

export const createState = (): State => ({ slices: new Map(), cleanUps: [] });

/**
 * Declares a slice of state and returns its accessor. The slice is created on first use; `cleanUp` then runs
 * on reset and on close, to stop timers, child processes and the like.
 */
export const defineState = <Slice>(create: () => Slice, cleanUp?: (slice: Slice) => unknown) => {
  const key = {};
  return (state: State) => {
    if (!state.slices.has(key)) {
      const slice = create();
      state.slices.set(key, slice);
      if (cleanUp) state.cleanUps.push(() => cleanUp(slice));
    }
    return state.slices.get(key) as Slice;
  };
};

/** Like `defineState`, with one slice for each person. */
export const definePersonState = <Slice>(create: () => Slice) => {
  const allSlices = defineState(() => new Map<number, Slice>());
  return (state: State, { zun }: { zun: number }) => {
    const slices = allSlices(state);
    if (!slices.has(zun)) slices.set(zun, create());
    return slices.get(zun) as Slice;
  };
};

export const disposeState = (state: State) =>
  Promise.all(state.cleanUps.splice(0).map(async cleanUp => cleanUp()));
