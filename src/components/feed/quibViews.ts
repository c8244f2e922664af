/** How long an entry must be in sight, in milliseconds, to count as seen. */
export const QUIB_MIN_VIEW_TIME = 500;

/**
 * Passes on which quibs were seen. What a list draws behind another screen counts once the list's own screen has been
 * in front for a moment.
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
