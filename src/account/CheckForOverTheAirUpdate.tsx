/*
 * Looks for a newer app version once a minute while the app runs, and downloads it when the data
 * saver settings permit. A finished download sets `hasDownloadedUpdate`, which ends the polling;
 * the new version runs after `restart`.
 */
import { checkForUpdateAsync, fetchUpdateAsync, isEnabled, reloadAsync } from 'expo-updates';
import { useEffect, useEffectEvent, useState } from 'react';
import { CheckForOverTheAirUpdateError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { accountsWithoutUpdateNotices, isDev } from '@/settings';
import { createStateContext } from '@/utilities/createStateContext';
import { useDataSaver } from './DataSaver';

const checkPeriod = 60_000;

type UpdateState = {
  /** Whether a restart would run a newer version. */
  hasDownloadedUpdate: boolean;
  lastCheckedForUpdateAt?: number;
  updateError?: CheckForOverTheAirUpdateError;
};

const downloadUpdate = async () => {
  const { isAvailable } = await checkForUpdateAsync();
  // Nothing is fetched unless an update is available, and a fetch counts only if it brought
  // something new.
  return isAvailable && (await fetchUpdateAsync()).isNew;
};

const restart = () => reloadAsync().catch(trackError);

const useOverTheAirUpdateState = () => {
  const { shouldDownloadOTAUpdate } = useDataSaver();
  const [state, setState] = useState<UpdateState>({ hasDownloadedUpdate: false });
  const { hasDownloadedUpdate } = state;

  const check = useEffectEvent(async () => {
    // A skipped check leaves the state alone, so `lastCheckedForUpdateAt` tells of real attempts
    // only.
    if (!(await shouldDownloadOTAUpdate())) return;
    const lastCheckedForUpdateAt = Date.now();
    setState(earlier => ({ ...earlier, lastCheckedForUpdateAt }));
    try {
      const hasDownloaded = await downloadUpdate();
      // Replaces the whole state, which also drops the error of an earlier check; the failure
      // branch merges instead.
      setState({ lastCheckedForUpdateAt, hasDownloadedUpdate: hasDownloaded });
    } catch (error) {
      const updateError = new CheckForOverTheAirUpdateError({ error });
      setState(earlier => ({ ...earlier, updateError }));
    }
  });

  useEffect(() => {
    if (isDev || !isEnabled || hasDownloadedUpdate) return;
    let timer: ReturnType<typeof setTimeout>;
    let isOver = false;
    const checkLater = () => {
      // The next wait begins after the check has ended, so slow downloads never overlap.
      timer = setTimeout(async () => {
        await check();
        // Clearing the timer can't stop a check that has already begun, so the flag keeps it from
        // scheduling another.
        if (!isOver) checkLater();
      }, checkPeriod);
    };
    checkLater();
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [hasDownloadedUpdate]);

  return { ...state, restart };
};

export const [CheckForOverTheAirUpdateProvider, useCheckForOverTheAirUpdate] = createStateContext<
  UpdateState & { restart: () => Promise<void> }
>(useOverTheAirUpdateState, { hasDownloadedUpdate: false, restart: async () => {} });

/** These accounts still get updates, but aren't notified of them. */
export const prefersNoOTAUpdates = ({ zun }: { zun: number }) => accountsWithoutUpdateNotices.has(zun);
