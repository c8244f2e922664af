/** A third-party client that is loaded when its service starts. Until then every call is a no-op. */
export const lazyClient = <Client>() => {
  let loading: Promise<Client> | undefined;
  /** Calls run in order, and their errors are swallowed. */
  const withClient = (call: (client: Client) => unknown) => {
    loading?.then(call).catch(() => undefined);
  };
  const load = (loadClient: () => Promise<Client>) => {
    loading ??= loadClient();
    withClient(() => undefined);
  };
  return { load, withClient };
};
