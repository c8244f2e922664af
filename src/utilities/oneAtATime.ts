/** For acts that must not overtake each other: while one runs for a thing, all others for it are dropped. */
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
