/*
 * Reads the installation's device record from storage, or makes and stores one if there is none,
 * and shares it through a context. The state hook returns undefined until that has finished.
 */
import { deviceName, modelName, osName } from 'expo-device';
import { useLayoutEffect, useState } from 'react';
import { getItem, setItem } from '@/storage/items';
import { deviceStorageKey } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';
import { generateIdempotencyKey } from '@/utilities/generateIdempotencyKey';

export type DeviceRecord = { deviceId: string; deviceName: string; deviceModel: string; deviceOs: string };

/** Created once per installation; renaming the device doesn't change it. */
const restoreDevice = async (): Promise<DeviceRecord> => {
  const stored = await getItem<DeviceRecord | null>({ key: deviceStorageKey, fallback: null });
  if (stored) return stored;
  const made = {
    deviceId: generateIdempotencyKey(),
    deviceName: deviceName ?? '',
    deviceModel: modelName ?? '',
    deviceOs: osName ?? '',
  };
  // Not awaited, so the new record can be used before the write has ended.
  setItem({ key: deviceStorageKey, value: made });
  return made;
};

const useDeviceState = () => {
  const [device, setDevice] = useState<DeviceRecord>();
  useLayoutEffect(() => {
    restoreDevice().then(setDevice);
  }, []);
  // Undefined as a whole, rather than an object with a missing device, is how the provider can
  // tell that the record is still loading.
  return device && { device };
};

/** This installation's device record. Renders its children once the record has loaded. */
export const [DeviceProvider, useDevice] = createStateContext(useDeviceState, {
  device: { deviceId: '', deviceName: '', deviceModel: '', deviceOs: '' },
});
