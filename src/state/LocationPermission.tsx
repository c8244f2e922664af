/*
 * Combines the user's wish to be prompted, the system's permission and the last known point. The
 * stored wish and point are read at mount; a wish that is on leads to a permission request, and a
 * granted permission starts the position watch. Its positions pass through nextKnownPoint before
 * they become locationInfo.
 */
import { useEffect, useState } from 'react';
import { SyncLocationPermissionsError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import type { KnownPoint } from '@/platform/deviceServices';
import { positionService } from '@/platform/positionService';
import { getItem, setItem } from '@/storage/items';
import { updateLocationEnabledKey } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';
import { useOnForeground, useOnMount } from '@/utilities/hooks';
import { nextKnownPoint, readConfirmedPoint } from './optIns/knownPoint';

export type LocationPermission = {
  permission?: string;
  /** The user wants to be prompted after travelling. */
  locationEnabled: boolean;
  locationInfo?: KnownPoint;
  setPermission: (permission: string) => void;
  saveLocationEnabled: (isEnabled: boolean) => void;
};

const report = (error: unknown) => trackError(new SyncLocationPermissionsError({ error }));

const useLocationPermissionState = (): LocationPermission => {
  const [permission, setPermission] = useState<string>();
  const [locationEnabled, setLocationEnabled] = useState(false);
  const [locationInfo, setLocationInfo] = useState<KnownPoint>();

  useOnMount(() => {
    // Read together, so if either read fails, neither value is applied and the error is reported
    // once.
    Promise.all([readConfirmedPoint(), getItem({ key: updateLocationEnabledKey, fallback: false })])
      .then(([point, isEnabled]) => {
        setLocationInfo(point);
        setLocationEnabled(isEnabled);
      })
      .catch(report);
  });

  useEffect(() => {
    // Runs for a wish restored from storage as well as for one just turned on.
    if (locationEnabled) positionService.requestPermission().then(setPermission, report);
  }, [locationEnabled]);

  useOnForeground(() => {
    // The permission can be changed in the system's settings while the app is in the background.
    // Until a first answer is known there is nothing to refresh.
    if (permission) positionService.readPermission().then(setPermission, report);
  });

  const isWatching = locationEnabled && permission === 'granted';
  useEffect(() => {
    if (!isWatching) return;
    // The updater supplies the newest point, so locationInfo is no dependency; otherwise each new
    // point would restart the watch.
    const watch = positionService
      .watch(position => setLocationInfo(known => nextKnownPoint(known, position)))
      .catch(report);
    // Waits for the start to finish, so a watch that is still starting at cleanup is stopped too.
    // A failed start yields no stop function, hence the optional call.
    return () => void watch.then(stop => stop?.());
  }, [isWatching]);

  // The state changes only after the write has succeeded, so the permission request follows a
  // saved choice.
  const saveLocationEnabled = (isEnabled: boolean) =>
    void setItem({ key: updateLocationEnabledKey, value: isEnabled }).then(() =>
      setLocationEnabled(isEnabled),
    );

  return { permission, locationEnabled, locationInfo, setPermission, saveLocationEnabled };
};

/** The position never leaves the device: it only decides when to offer a change of location. */
export const [LocationPermissionProvider, useLocationPermission] = createStateContext(
  useLocationPermissionState,
  { locationEnabled: false, setPermission: () => {}, saveLocationEnabled: () => {} },
);
