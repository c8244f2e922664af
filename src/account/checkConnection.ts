import { serverConfiguration } from '@/settings';

export type ConnectionStatus = 'OFFLINE' | 'GOOD_CONNECTION' | 'SLOW_CONNECTION';

const slowAfter = 2000;
const offlineAfter = 5000;
const validFor = 10_000;

/** Any response counts, even an opaque one in the browser. */
export const probeBackend = async (): Promise<ConnectionStatus> => {
  const startedAt = Date.now();
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), offlineAfter);
  try {
    await fetch(`${serverConfiguration.baseApiUrl}/healthcheck`, {
      mode: 'no-cors',
      cache: 'no-store',
      signal: controller.signal,
    });
    return Date.now() - startedAt <= slowAfter ? 'GOOD_CONNECTION' : 'SLOW_CONNECTION';
  } catch {
    return 'OFFLINE';
  } finally {
    clearTimeout(timer);
  }
};

export type Connection = {
  isDeviceConnected: boolean;
  /** "wifi", "cellular" and others; absent until known. */
  connectionType?: string;
};

/** Probes the backend at most every ten seconds while the connection stays the same. */
export const createConnectionCheck = (probe: () => Promise<ConnectionStatus>) => {
  let connection: Connection = { isDeviceConnected: true };
  let latest: { status: Promise<ConnectionStatus>; respondedAt?: number } | undefined;

  return {
    /** Phones also report changes in signal strength, which don't count as a new connection. */
    report: (reported: Connection) => {
      const { isDeviceConnected, connectionType = reported.connectionType } = connection;
      const isSame =
        reported.isDeviceConnected === isDeviceConnected && reported.connectionType === connectionType;
      if (!isSame) latest = undefined;
      connection = reported;
    },
    check: async (): Promise<ConnectionStatus> => {
      if (!connection.isDeviceConnected) return 'OFFLINE';
      if (latest && Date.now() - (latest.respondedAt ?? Date.now()) <= validFor) return latest.status;
      const started: NonNullable<typeof latest> = {
        status: probe().finally(() => {
          started.respondedAt = Date.now();
        }),
      };
      latest = started;
      return started.status;
    },
  };
};
