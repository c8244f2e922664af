/*
 * Shows which expo-updates bundle is running and lets a developer check for, fetch and apply an
 * update. The buttons report through alerts, while the values come from useUpdates and the build
 * settings. Fetching alone doesn't switch bundles: the reload is a separate button.
 */
import { checkForUpdateAsync, fetchUpdateAsync, reloadAsync, useUpdates } from 'expo-updates';
import { buildScreen } from '@/components/screen/buildScreen';
import { stringifyError } from '@/errors/errors';
import { showAlert } from '@/platform/showAlert';
import { isDev, isProd } from '@/settings';
import { DebugPage, ValueRows, WithActions } from './debugLayout';
import { debugValue, toJson } from './debugText';

const alerting = (title: string) => (error: unknown) => showAlert(`${title}\n${stringifyError(error)}`);

/**
 * Serves both the check and the fetch: a result without a manifest means there was nothing new.
 */
const showManifest = ({ manifest }: { manifest?: object }) =>
  showAlert(manifest ? toJson(manifest) : 'No updates available');

const actions = [
  {
    title: 'Check for updates',
    // Both handlers sit in one call to then, so a press ends in either the manifest or the error
    // alert.
    onPress: () => checkForUpdateAsync().then(showManifest, alerting('Error checking for updates')),
  },
  {
    title: 'Fetch update',
    onPress: () => fetchUpdateAsync().then(showManifest, alerting('Error fetching update')),
  },
  { title: 'Reload', onPress: () => reloadAsync().catch(alerting('Error reloading')) },
];

const DebugReleaseScreenContent = () => {
  const {
    currentlyRunning: running,
    isUpdatePending,
    lastCheckForUpdateTimeSinceRestart,
    checkError,
    downloadError,
  } = useUpdates();
  // The property names become the row labels, in this order. A check error hides a download error,
  // and a value that is missing is shown as a dash by debugValue.
  const values = {
    sanityCheck: '🌂',
    __DEV__,
    isDev,
    isProd,
    channel: running.channel,
    hasDownloadedUpdate: isUpdatePending,
    lastCheckedForUpdateAt: lastCheckForUpdateTimeSinceRestart,
    updateError: (checkError ?? downloadError)?.message,
    createdAt: running.createdAt,
    updateId: running.updateId,
    isUsingEmbeddedAssets: running.isEmbeddedLaunch,
    isEmergencyLaunch: running.isEmergencyLaunch,
  };
  return (
    <WithActions actions={actions}>
      <DebugPage>
        <ValueRows
          values={Object.fromEntries(
            Object.entries(values).map(([label, value]) => [label, debugValue(value)]),
          )}
        />
      </DebugPage>
    </WithActions>
  );
};

export const DebugReleaseScreen = buildScreen({ name: 'DebugRelease' }, DebugReleaseScreenContent);
