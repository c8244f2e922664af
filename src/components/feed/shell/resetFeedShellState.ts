const listeners = new Set<() => void>();

/** Scrolls every mounted feed to the top. */
export const emitResetFeedShellState = () => {
  for (const listener of listeners) listener();
};

export const listenResetFeedShellState = (listener: () => void) => {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
};
