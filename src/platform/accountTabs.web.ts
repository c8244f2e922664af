const name = 'brimlark-account';
const channel = new BroadcastChannel(name);

/** Far longer than any step takes. The browser may have frozen the tab whose turn it is. */
const longestTurn = 5000;

/** Runs steps that depend on the stored account one after another, across all tabs. */
export const inTurn = async <Result>(step: () => Promise<Result>): Promise<Result> => {
  let hasStarted = false;
  const run = () => {
    hasStarted = true;
    return step();
  };
  try {
    return await navigator.locks.request(name, { signal: AbortSignal.timeout(longestTurn) }, run);
  } catch (error) {
    if (hasStarted) throw error;
    return run();
  }
};

/** For when the stored account has changed. */
export const tellOtherTabs = () => channel.postMessage(undefined);

export const onOtherTab = (listener: () => void) => {
  channel.addEventListener('message', listener);
  return () => channel.removeEventListener('message', listener);
};

/** Loads the app anew, with the account that is stored now. The former account's screens are hidden at once. */
export const restart = () => {
  document.documentElement.style.display = 'none';
  location.reload();
};
