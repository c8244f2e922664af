/*
 * Keeps the user's data saver settings and combines them with the connection to decide about
 * images, videos and app updates. The decisions are async functions, so callers get the connection
 * as it is when they ask.
 */
import { useEffect, useState } from 'react';
import { getItem, setItem } from '@/storage/items';
import { dataSaverModeKey, downloadUpdatesOnCellularKey } from '@/storage/keys';
import { createStateContext } from '@/utilities/createStateContext';
import { useConnectionStatus } from './ConnectionStatus';
import type { ConnectionStatus } from './checkConnection';

export const DataSaverMode = {
  SLOW_CONNECTION_ONLY: 'slow_connection_only',
  CELLULAR_ONLY: 'cellular_only',
  ALWAYS_ON: 'always_on',
} as const;

export type DataSaverMode = (typeof DataSaverMode)[keyof typeof DataSaverMode];

/**
 * A slow connection saves data in every mode. With `cellular_only`, a good connection over
 * `cellular` gives true and one over `wifi` false; an unknown type doesn't count as cellular.
 */
export const savesData = (mode: DataSaverMode, status: ConnectionStatus, connectionType?: string) =>
  mode === DataSaverMode.ALWAYS_ON ||
  status === 'SLOW_CONNECTION' ||
  (mode === DataSaverMode.CELLULAR_ONLY && connectionType === 'cellular');

/** Loads its value from storage, unless the user has changed it first. */
const useSetting = <Value,>(key: string, initial: Value, fallback: Value) => {
  const [stored, setStored] = useState(initial);
  const [chosen, setChosen] = useState<Value>();

  useEffect(() => {
    getItem({ key, fallback }).then(setStored);
  }, [key, fallback]);

  const choose = (value: Value) => {
    // Wrapped in a function because React would call a bare function value as an updater.
    setChosen(() => value);
    setItem({ key, value });
  };
  // The choice wins even if the stored value arrives later. `??` also keeps a chosen `false`: with
  // `true` stored, the result is `false`.
  return [chosen ?? stored, choose] as const;
};

const useDataSaverState = () => {
  const { checkConnection, connectionType } = useConnectionStatus();
  const [mode, setMode] = useSetting<DataSaverMode>(
    dataSaverModeKey,
    DataSaverMode.SLOW_CONNECTION_ONLY,
    DataSaverMode.SLOW_CONNECTION_ONLY,
  );
  // False until storage has been read, so that no update is downloaded over cellular before the
  // user's setting is known.
  const [downloadUpdatesOnCellular, setDownloadUpdatesOnCellular] = useSetting<boolean>(
    downloadUpdatesOnCellularKey,
    false,
    true,
  );
  const shouldSaveData = async () => savesData(mode, await checkConnection(), connectionType);

  return {
    mode,
    setMode,
    downloadUpdatesOnCellular,
    setDownloadUpdatesOnCellular,
    shouldLoadLowerQualityImages: shouldSaveData,
    shouldAutoPlayVideos: async () => !(await shouldSaveData()),
    // Independent of the mode: even `always_on` permits updates over Wi-Fi. An unknown connection
    // type is treated like Wi-Fi.
    shouldDownloadOTAUpdate: async () => connectionType !== 'cellular' || downloadUpdatesOnCellular,
  };
};

/** Data saver state, derived from the user's setting and the connection type. */
export const [DataSaverProvider, useDataSaver] = createStateContext(useDataSaverState, {
  mode: DataSaverMode.SLOW_CONNECTION_ONLY,
  setMode: () => {},
  downloadUpdatesOnCellular: false,
  setDownloadUpdatesOnCellular: () => {},
  shouldLoadLowerQualityImages: async () => false,
  shouldAutoPlayVideos: async () => false,
  shouldDownloadOTAUpdate: async () => true,
});
