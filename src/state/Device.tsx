import { deviceName, modelName, osName } from 'expo-device';
import { useLayoutEffect, useState } from 'react';
import { getItem, setItem } from '@/storage/items';
import { deviceStorageKey } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';
import { generateIdempotencyKey } from '@/utilities/generateIdempotencyKey';

export type DeviceRecord = { deviceId: string; deviceName: string; deviceModel: string; deviceOs: string };

/** Made once for an installation: what the device is called later doesn't change it. */
const restoreDevice = async (): Promise<DeviceRecord> => {
  const stored = await getItem<DeviceRecord | null>({ key: deviceStorageKey, fallback: null });
  if (stored) return stored;
  const made = {
    deviceId: generateIdempotencyKey(),
    deviceName: deviceName ?? '',
    deviceModel: modelName ?? '',
    deviceOs: osName ?? '',
  };
  setItem({ key: deviceStorageKey, value: made });
  return made;
};

const useDeviceState = () => {
  const [device, setDevice] = useState<DeviceRecord>();
  useLayoutEffect(() => {
    restoreDevice().then(setDevice);
  }, []);
  return device && { device };
};

/** The phone this installation runs on. Holds back what lies below it until the record is loaded. */
export const [DeviceProvider, useDevice] = createStateContext(useDeviceState, {
  device: { deviceId: '', deviceName: '', deviceModel: '', deviceOs: '' },
});
