/** The client of an outside service, loaded when that is started. Until then every call does nothing. */
export const lazyClient = <Client>() => {
  let loading: Promise<Client> | undefined;
  /** Runs in the order of the calls. A failure of the service never reaches the app. */
  const withClient = (call: (client: Client) => unknown) => {
    loading?.then(call).catch(() => undefined);
  };
  const load = (loadClient: () => Promise<Client>) => {
    loading ??= loadClient();
    withClient(() => undefined);
  };
  return { load, withClient };
};
