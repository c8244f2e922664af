/*
 * Follows the phone's network state and shares it through context. Each state goes both to React,
 * for rendering, and to the connection check behind `checkConnection`.
 */
import {
  addNetworkStateListener,
  getNetworkStateAsync,
  type NetworkState,
  NetworkStateType,
} from 'expo-network';
import { useEffect, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';
import {
  type Connection,
  type ConnectionStatus,
  createConnectionCheck,
  probeBackend,
} from './checkConnection';

/**
 * An unreported `isConnected` counts as connected. Types become lower case, so `WIFI` turns into
 * `wifi`, the spelling that the data saver compares with.
 */
const readNetworkState = ({ isConnected = true, type }: NetworkState): Connection => ({
  isDeviceConnected: isConnected,
  connectionType: type === NetworkStateType.UNKNOWN ? undefined : type?.toLowerCase(),
});

const useConnectionStatusState = () => {
  const [isDeviceConnected, setIsDeviceConnected] = useState(true);
  const [connectionType, setConnectionType] = useState<string>();
  // Kept in state so that one check, with whatever was reported to it, lasts across renders.
  const [{ check, report }] = useState(() => createConnectionCheck(probeBackend));

  useEffect(() => {
    const update = (state: NetworkState) => {
      const connection = readNetworkState(state);
      report(connection);
      setIsDeviceConnected(connection.isDeviceConnected);
      setConnectionType(connection.connectionType);
    };
    // If the first read fails, the optimistic initial state stays until the listener reports a
    // change.
    getNetworkStateAsync().then(update, () => {});
    const subscription = addNetworkStateListener(update);
    return () => subscription.remove();
  }, [report]);

  return { isDeviceConnected, connectionType, checkConnection: check };
};

/** Whether the phone is connected, and how well it reaches the backend. */
export const [ConnectionStatusProvider, useConnectionStatus] = createStateContext(useConnectionStatusState, {
  isDeviceConnected: true,
  connectionType: undefined,
  checkConnection: async (): Promise<ConnectionStatus> => 'GOOD_CONNECTION',
});
