/*
 * Sends events and user properties to Amplitude through a client that is imported when `start`
 * runs. The methods that send something reach it by `withClient`, while the two getters read
 * `started` directly, so that they can answer without waiting.
 */
import { lazyClient } from './lazyClient';

export type EventProperties = Record<string, unknown>;

type UserProperties = Record<string, string | number | boolean>;

/**
 * A type import is erased when compiled, so it doesn't load the package ahead of `start`.
 */
type Client = typeof import('@amplitude/analytics-react-native');

type Settings = { apiKey: string; serverUrl: string };

const { load, withClient } = lazyClient<Client>();

/**
 * Undefined until `init` has been called, and so are the device and session ids until then.
 */
let started: Client | undefined;

export const productAnalytics = {
  start: ({ apiKey, serverUrl }: Settings) =>
    load(async () => {
      const client = await import('@amplitude/analytics-react-native');
      // No user is known yet; `setUserId` sets one later. Amplitude rejects ids of fewer than five
      // characters unless `minIdLength` is lowered.
      client.init(apiKey, undefined, { serverUrl, minIdLength: 1 });
      started = client;
      return client;
    }),
  track: (name: string, properties?: EventProperties) => withClient(client => client.track(name, properties)),
  setUserId: (userId: string) => withClient(client => client.setUserId(userId)),
  /** A function is only called once the client has loaded. */
  setUserProperties: (properties: UserProperties | (() => UserProperties)) =>
    withClient(client => {
      // Collects all the values, so that they go out as a single identify call.
      const changes = new client.Identify();
      const values = typeof properties === 'function' ? properties() : properties;
      for (const [name, value] of Object.entries(values)) changes.set(name, value);
      client.identify(changes);
    }),
  /** Increments a numeric user property. */
  addToUserProperty: (name: string, amount: number) =>
    withClient(client => client.identify(new client.Identify().add(name, amount))),
  /** Clears the user; later events are anonymous. */
  reset: () => withClient(client => client.reset()),
  getDeviceId: () => started?.getDeviceId(),
  getSessionId: () => started?.getSessionId(),
};
