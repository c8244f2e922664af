const listeners = new Set<() => void>();

/** Asks every feed on the screen to go back to its top. */
export const emitResetFeedShellState = () => {
  for (const listener of listeners) listener();
};

export const listenResetFeedShellState = (listener: () => void) => {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
};
