/*
 * Shows what the app has recorded in this session: errors, debug logs, navigation events,
 * cryptography logs and request timeouts. Each screen takes its records from a hook, turns them
 * into lines for LogList and, apart from the timeouts, offers to copy them as JSON. They differ in
 * freshness: the debug logs are polled, navigation and cryptography are snapshots from mounting,
 * and errors and timeouts are read on each render.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { buildScreen } from '@/components/screen/buildScreen';
import { useDebugCryptography } from '@/cryptography/DebugCryptography';
import { wipeKeystore } from '@/cryptography/localData';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { useDebugLogs } from '@/errors/DebugLogs';
import { useErrorHistory } from '@/errors/ErrorHistory';
import { FakeError, stringifyError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { showAlert } from '@/platform/showAlert';
import { useNavigationHistory } from '@/state/NavigationHistory';
import { useTimeoutHistory } from '@/state/TimeoutHistory';
import { useInterval } from '@/utilities/hooks';
import { LogList, useCopy, WithActions } from './debugLayout';
import { toJson } from './debugText';

const clockTime = (timestamp: number) => dayjs(timestamp).format('YYYY-MM-DD hh:mm:ss Z');
const isoTime = (timestamp: number) => dayjs(timestamp).format();

/**
 * Wraps an error with a field of its own in a FakeError with flat and nested fields, so one press
 * sends several shapes of extra data through trackError.
 */
const trackFakeError = () => {
  const error = Object.assign(new Error('This is a nested fake error'), {
    name: 'NestedFakeError',
    nestedFoo: 'nestedBar',
  });
  trackError(new FakeError({ error, simpleFoo: 'bar', complexFoo: { bar: { baz: 'qux' } } }));
  showAlert('Tracked fake error');
};

const Errors = () => {
  const copy = useCopy();
  // Errors become text here because JSON.stringify leaves out an Error's message and stack. The
  // list and the copy button then work from the same entries.
  const entries = useErrorHistory().errors.map(({ timestamp, error }) => ({
    timestamp,
    message: stringifyError(error),
  }));
  return (
    <WithActions
      actions={[
        {
          title: 'Copy errors to clipboard',
          onPress: () => copy(toJson(entries), 'Copied errors to clipboard'),
        },
        { title: 'Track Fake Error', onPress: trackFakeError },
      ]}
    >
      <LogList
        lines={entries.map(({ timestamp, message }) => ({ time: clockTime(timestamp), text: message }))}
        emptyMessage="There haven't been any errors this session."
      />
    </WithActions>
  );
};

const Logs = () => {
  const { getLogs, addLog, clearLogs } = useDebugLogs();
  const copy = useCopy();
  // Passing getLogs itself makes React call it once, for the first render only.
  const [logs, setLogs] = useState(getLogs);
  const refresh = () => setLogs(getLogs());
  // Polling brings in logs that other code adds while the screen is open.
  useInterval(refresh, 2000);
  // Wraps a change so that the list is read again right after it, without waiting for the next
  // poll.
  const thenRefresh = (change: () => void) => () => {
    change();
    refresh();
  };
  return (
    <WithActions
      actions={[
        {
          title: 'Copy logs to clipboard',
          // Reads the logs again at press time, so the copy can hold entries that aren't drawn
          // yet.
          onPress: () => copy(toJson(getLogs()), 'Copied logs to clipboard'),
        },
        { title: 'Add dummy log', onPress: thenRefresh(() => addLog('Dummy log')) },
        { title: 'Clear logs', onPress: thenRefresh(clearLogs) },
      ]}
    >
      <LogList
        lines={logs.map(({ timestamp, text }) => ({ time: clockTime(timestamp), text }))}
        emptyMessage="There are no debug logs."
      />
    </WithActions>
  );
};

const NavigationHistory = () => {
  const { navigationHistory } = useNavigationHistory();
  const copy = useCopy();
  // Sort works in place, so it gets a copy and the shared history keeps its order. Newest comes
  // first: timestamps 100 and 200 end up as 200, 100. Held in state, the list stays the same while
  // the screen is open.
  const [events] = useState(() => [...navigationHistory].sort((a, b) => b.timestamp - a.timestamp));
  // An indent of 2 matches the rows, so the copied text reads like the screen.
  const copyEvents = () => copy(toJson(events, 2), 'Navigation history copied to clipboard');
  return (
    <WithActions actions={[{ title: 'Copy to clipboard', onPress: copyEvents }]}>
      <LogList lines={events.map(event => ({ text: toJson(event, 2) }))} />
    </WithActions>
  );
};

const Cryptography = () => {
  const { getCryptographyLogs } = useDebugCryptography();
  const { keyStore } = useVellomireCryptographyKeyStore();
  const copy = useCopy();
  // A copy taken once on mounting. Wiping the keystore afterwards doesn't change the lines already
  // shown.
  const [logs] = useState(() => [...getCryptographyLogs()]);
  // The failure is caught here, so it is both tracked and alerted, and the button sees an action
  // that has finished.
  const wipe = () =>
    wipeKeystore({ keyStore }).catch(error => {
      trackError(error);
      showAlert('Error deleting data');
    });
  return (
    <WithActions
      actions={[
        { title: 'Copy to clipboard', onPress: () => copy(toJson(logs, 2), 'Copied to clipboard') },
        { title: 'Delete all Direct Quib data', isDanger: true, onPress: wipe },
      ]}
    >
      <LogList lines={logs.map(({ timestamp, message }) => ({ time: isoTime(timestamp), text: message }))} />
    </WithActions>
  );
};

/**
 * Each entry takes two lines of text: the method and address, then how long the request had been
 * running when it timed out.
 */
const TimeoutHistory = () => (
  <LogList
    lines={useTimeoutHistory().timeouts.map(({ requestInfo, timeSinceRequestStart, timedOutAt }) => ({
      time: isoTime(timedOutAt),
      text: `${requestInfo.method} ${requestInfo.absoluteUrl}\nTimed out after ${timeSinceRequestStart}ms`,
    }))}
  />
);

/**
 * The names given to buildScreen here match the routes in the debug menu and the keys of
 * DebugScreens.
 */
export const DebugErrorsScreen = buildScreen({ name: 'DebugErrors' }, Errors);
export const DebugLogsScreen = buildScreen({ name: 'DebugLogs' }, Logs);
export const DebugNavigationHistoryScreen = buildScreen(
  { name: 'DebugNavigationHistory' },
  NavigationHistory,
);
export const DebugCryptographyScreen = buildScreen({ name: 'DebugCryptography' }, Cryptography);
export const DebugTimeoutHistoryScreen = buildScreen({ name: 'DebugTimeoutHistory' }, TimeoutHistory);
