import { useEffect, useEffectEvent, useRef } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';

/** For views of a failed load. Returns whether the device is connected, and retries when it is so again. */
export const useRetryWhenBackOnline = (retry: () => unknown) => {
  const { isDeviceConnected } = useConnectionStatus();
  const wasOffline = useRef(false);
  const retryNow = useEffectEvent(retry);
  useEffect(() => {
    if (isDeviceConnected && wasOffline.current) retryNow();
    wasOffline.current = !isDeviceConnected;
  }, [isDeviceConnected]);
  return isDeviceConnected;
};
