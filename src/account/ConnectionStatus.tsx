import {
  addNetworkStateListener,
  getNetworkStateAsync,
  type NetworkState,
  NetworkStateType,
} from 'expo-network';
import { useEffect, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';
import { type ConnectionStatus, createConnectionCheck, probeBackend } from './checkConnection';

type Connection = {
  isDeviceConnected: boolean;
  /** "wifi", "cellular" and others; absent until known. */
  connectionType?: string;
};

const readNetworkState = ({ isConnected = true, type }: NetworkState): Connection => ({
  isDeviceConnected: isConnected,
  connectionType: type === NetworkStateType.UNKNOWN ? undefined : type?.toLowerCase(),
});

const useConnectionStatusState = () => {
  const [connection, setConnection] = useState<Connection>({ isDeviceConnected: true });
  const [{ check, connectionChanged }] = useState(() => createConnectionCheck(probeBackend));

  useEffect(() => {
    const update = (state: NetworkState) => {
      const current = readNetworkState(state);
      connectionChanged(current.isDeviceConnected);
      setConnection(current);
    };
    getNetworkStateAsync().then(update, () => {});
    const subscription = addNetworkStateListener(update);
    return () => subscription.remove();
  }, [connectionChanged]);

  return { ...connection, checkConnection: check };
};

/** Whether the phone is connected, and how well it reaches the backend. */
export const [ConnectionStatusProvider, useConnectionStatus] = createStateContext(useConnectionStatusState, {
  isDeviceConnected: true,
  checkConnection: async (): Promise<ConnectionStatus> => 'GOOD_CONNECTION',
});
