import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import { channel, updateId } from 'expo-updates';
import { useEffect, useState } from 'react';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { getItem, setItem } from '@/storage/items';
import { versionStorageKey } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';
import { compareVersions } from '@/utilities/versions';

export type VersionRecord = {
  nativeBuildVersion: string | null;
  nativeApplicationVersion: string | null;
  releaseChannel: string | null;
  updateId: string | null;
};

const running: VersionRecord = {
  nativeBuildVersion,
  nativeApplicationVersion,
  releaseChannel: channel,
  updateId,
};

export const hasVersionChanged = (stored: VersionRecord | null, current: VersionRecord) =>
  (Object.keys(current) as (keyof VersionRecord)[]).some(field => stored?.[field] !== current[field]);

/** Whether the running app is above the given version, or at it with a higher build. */
export const isVersionGreaterThan = (current: VersionRecord, version: string, build: string) => {
  if (current.nativeApplicationVersion === null) return false;
  const order = compareVersions(current.nativeApplicationVersion, version);
  if (order !== 0) return order > 0;
  return Number.parseInt(current.nativeBuildVersion ?? '', 10) > Number.parseInt(build, 10);
};

const useVersionState = () => {
  const [hasChanged, setHasChanged] = useState<boolean>();
  useProviderLoading('VersionProvider', hasChanged !== undefined);

  useEffect(() => {
    getItem<VersionRecord | null>({ key: versionStorageKey, fallback: null }).then(stored => {
      setHasChanged(hasVersionChanged(stored, running));
      setItem({ key: versionStorageKey, value: running });
    });
  }, []);

  if (hasChanged === undefined) return undefined;
  return {
    ...running,
    /** True on the first launch of a new version, build, update channel or over-the-air update. */
    hasVersionChanged: hasChanged,
    isCurrentVersionGreaterThan: (version: string, build: string) =>
      isVersionGreaterThan(running, version, build),
  };
};

/** The running app version. Renders its children after comparing it with the previous launch's. */
export const [VersionProvider, useVersion] = createStateContext(useVersionState, {
  nativeBuildVersion: null,
  nativeApplicationVersion: null,
  releaseChannel: null,
  updateId: null,
  hasVersionChanged: false,
  isCurrentVersionGreaterThan: () => false,
});
