/*
 * Starts the native monitoring library and wraps it as a `MonitoringClient`. The library is
 * imported only when the loader runs, and the client is returned only after initialization, so
 * calls that wait for the loader never reach a library that isn't set up. If the import or the
 * initialization fails, the returned promise rejects.
 */
import type { MonitoringClient, MonitoringSettings } from './monitoring';
import { withoutQuery } from './withoutQuery';

export const loadMonitoringClient = async (settings: MonitoringSettings): Promise<MonitoringClient> => {
  const {
    CoreConfiguration,
    DdRum,
    DdSdkReactNative,
    ErrorSource,
    PropagatorType,
    RumActionType,
    SdkVerbosity,
    TrackingConsent,
  } = await import('@datadog/mobile-react-native');

  // Bound to keep its `this`, and kept apart so that the replacement below calls the original and
  // not itself.
  const startResource = DdRum.startResource.bind(DdRum);
  // Replaced before `initialize` turns on resource tracking, so that the first tracked request
  // passes through `withoutQuery` too.
  DdRum.startResource = (key, method, url, ...rest) => startResource(key, method, withoutQuery(url), ...rest);

  await DdSdkReactNative.initialize(
    new CoreConfiguration(settings.clientToken, settings.environment, TrackingConsent.GRANTED, {
      site: 'US1',
      service: settings.service,
      versionSuffix: settings.versionSuffix,
      verbosity: SdkVerbosity.WARN,
      rumConfiguration: {
        applicationId: settings.applicationId,
        trackInteractions: true,
        // Pressed buttons are otherwise reported with their labels, such as the digits of an amount.
        useAccessibilityLabel: false,
        trackResources: true,
        trackErrors: true,
        trackFrustrations: true,
        trackBackgroundEvents: true,
        nativeCrashReportEnabled: true,
        longTaskThresholdMs: settings.longTaskThreshold,
        sessionSampleRate: settings.sessionSampleRate,
        resourceTraceSampleRate: settings.resourceTraceSampleRate,
        firstPartyHosts: settings.firstPartyHosts.map(match => ({
          match,
          propagatorTypes: [PropagatorType.DATADOG, PropagatorType.B3],
        })),
        trackFetchResources: true,
      },
    }),
  );

  return {
    // A missing stack is sent as an empty text.
    addError: ({ message, source, stack = '', attributes }) =>
      DdRum.addError(
        message,
        source === 'custom' ? ErrorSource.CUSTOM : ErrorSource.SOURCE,
        stack,
        attributes,
      ),
    addAction: (name, attributes, kind) =>
      DdRum.addAction(kind === 'tap' ? RumActionType.TAP : RumActionType.CUSTOM, name, attributes),
    startAction: (name, attributes) => DdRum.startAction(RumActionType.CUSTOM, name, attributes),
    stopAction: (name, attributes) => DdRum.stopAction(RumActionType.CUSTOM, name, attributes),
    addTiming: name => DdRum.addTiming(name),
    setUser: user => {
      // No user means signed out: the earlier user's details are cleared, so later events don't
      // carry them.
      if (!user) return DdSdkReactNative.clearUserInfo();
      // What is neither id nor email goes into `extraInfo`: `{ id: '7', plan: 'a' }` gives the id
      // "7" and `{ plan: 'a' }`.
      const { id, email, ...extraInfo } = user;
      return DdSdkReactNative.setUserInfo({ id, email, extraInfo });
    },
    startView: (key, name) => DdRum.startView(key, name),
  };
};
