/** Prevents overlapping actions: while one runs for a key, others for the same key are dropped. */
export const oneAtATime = () => {
  const busy = new Set<string>();
  return async (thing: string, act: () => Promise<unknown>) => {
    if (busy.has(thing)) return;
    busy.add(thing);
    try {
      await act();
    } finally {
      busy.delete(thing);
    }
  };
};
