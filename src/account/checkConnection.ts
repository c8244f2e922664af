import { serverConfiguration } from '@/settings';

export type ConnectionStatus = 'OFFLINE' | 'GOOD_CONNECTION' | 'SLOW_CONNECTION';

const slowAfter = 2000;
const offlineAfter = 5000;
const validFor = 10_000;

/** Any answer counts, whatever it says; the browser may keep its content from the page. */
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

/** Asks the backend at most once in ten seconds, as long as the connection stays the same. */
export const createConnectionCheck = (probe: () => Promise<ConnectionStatus>) => {
  let connection: Connection = { isDeviceConnected: true };
  let latest: { status: Promise<ConnectionStatus>; answeredAt?: number } | undefined;

  return {
    /** Phones report every change of a connection's strength as well, which makes it no other one. */
    report: (reported: Connection) => {
      const { isDeviceConnected, connectionType = reported.connectionType } = connection;
      const isSame =
        reported.isDeviceConnected === isDeviceConnected && reported.connectionType === connectionType;
      if (!isSame) latest = undefined;
      connection = reported;
    },
    check: async (): Promise<ConnectionStatus> => {
      if (!connection.isDeviceConnected) return 'OFFLINE';
      if (latest && Date.now() - (latest.answeredAt ?? Date.now()) <= validFor) return latest.status;
      const started: NonNullable<typeof latest> = {
        status: probe().finally(() => {
          started.answeredAt = Date.now();
        }),
      };
      latest = started;
      return started.status;
    },
  };
};
