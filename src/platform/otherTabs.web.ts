const channel = new BroadcastChannel('brimlark-changes');

/** Tells the other tabs that something of this name has changed in the storage they share. */
export const announceChange = (name: string) => channel.postMessage(name);

/** A hidden tab isn't told: it should look again when it comes to the foreground. */
export const onChangeElsewhere = (name: string, listener: () => void) => {
  const hear = ({ data }: MessageEvent) => {
    if (data === name && !document.hidden) listener();
  };
  channel.addEventListener('message', hear);
  return () => channel.removeEventListener('message', hear);
};

/**
 * Whether no other tab has this. It is then this tab's until the promise resolves, or the tab is closed. A browser that
 * has no locks, or refuses them along with its storage, can't tell.
 */
export const claim = (name: string, until: Promise<unknown>) =>
  new Promise<boolean>(resolve => {
    const request = async () =>
      navigator.locks.request(name, { ifAvailable: true }, lock => {
        resolve(!!lock);
        return lock && until;
      });
    request().catch(() => resolve(true));
  });
