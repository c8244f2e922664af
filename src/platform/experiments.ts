import type { StatsigClient } from '@statsig/js-client';
import { createMMKV } from 'react-native-mmkv';
import { isLocalBuild } from '@/settings';

type Settings = {
  apiKey: string;
  tier: string;
  /** Overrides the service's default URL for fetching values and logging events. */
  serverUrl?: string;
  startTimeout: number;
  user: { userID?: string; appVersion?: string };
};

/** With cached values, wait only briefly; values that arrive later apply from the next launch. */
const startTimeoutWithEarlierValues = 1000;

const store = createMMKV({ id: 'experiments' });

let client: StatsigClient | undefined;
let session = 0;
let isStarting = false;
const listeners = new Set<() => void>();

const notify = () => {
  for (const listener of [...listeners]) listener();
};

/** Feature gates and experiments. Gates are off until the service has started, and always on in local builds. */
export const experiments = {
  /** Resolves once the values have loaded or the timeout has passed; never rejects. */
  start: async ({ apiKey, tier, serverUrl, startTimeout, user }: Settings) => {
    session += 1;
    const own = session;
    isStarting = true;
    try {
      const { StatsigClient } = await import('@statsig/js-client');
      if (own !== session) return;
      client = new StatsigClient(apiKey, user, {
        environment: { tier },
        networkConfig: { api: serverUrl },
        loggingEnabled: 'always',
        storageProvider: {
          isReady: () => true,
          isReadyResolver: () => null,
          getProviderName: () => 'mmkv',
          getItem: key => store.getString(key) ?? null,
          setItem: (key, value) => store.set(key, value),
          removeItem: key => {
            store.remove(key);
          },
          getAllKeys: () => store.getAllKeys(),
        },
      });
      client.on('values_updated', notify);
      const hasEarlierValues = client.dataAdapter.getDataSync(user) !== null;
      await client.initializeAsync({
        timeoutMs: hasEarlierValues ? startTimeoutWithEarlierValues : startTimeout,
      });
    } catch {
      // If the service is unreachable, the gates keep their current values.
    }
    if (own !== session) return;
    isStarting = false;
    notify();
  },
  /** Ends the session, so that the next account doesn't see its values. */
  stop: async () => {
    session += 1;
    const ended = client;
    client = undefined;
    isStarting = false;
    notify();
    await ended?.shutdown().catch(() => undefined);
    if (!client) store.clearAll();
  },
  subscribe: (listener: () => void) => {
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
    };
  },
  isStarting: () => isStarting,
  isOn: (gate: string) => isLocalBuild || (client?.checkGate(gate) ?? false),
  getLayerValue: (layer: string, parameter: string) => client?.getLayer(layer).get(parameter),
  log: (eventName: string, value?: string | number, metadata?: Record<string, string>) =>
    client?.logEvent({ eventName, value, metadata }),
};
