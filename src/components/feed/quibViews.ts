/** How long an item must be visible to count as seen, in milliseconds. */
export const QUIB_MIN_VIEW_TIME = 500;

/**
 * Records quib views. Views in an unfocused list are deferred until its screen has been focused for a moment.
 */
export const createQuibViewRecorder = (record: (quibHash: string) => void) => {
  const pending = new Set<string>();
  let isFocused = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const recordPending = () => {
    const hashes = [...pending];
    pending.clear();
    hashes.forEach(record);
  };

  return {
    see: (quibHashes: readonly string[]) => {
      for (const hash of quibHashes) {
        if (isFocused) record(hash);
        else pending.add(hash);
      }
    },
    setFocused: (isNowFocused: boolean) => {
      clearTimeout(timer);
      if (isNowFocused && !isFocused) timer = setTimeout(recordPending, QUIB_MIN_VIEW_TIME);
      isFocused = isNowFocused;
    },
  };
};
