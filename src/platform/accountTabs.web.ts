const channel = new BroadcastChannel('brimlark-account');

/** For when the stored account has changed: the browser's other tabs start anew with it. */
export const restartOtherTabs = () => channel.postMessage(undefined);

/** Otherwise this tab would go on as the former account, and store its data again. */
export const restartWithOtherTabs = () => {
  channel.onmessage = () => location.reload();
};
