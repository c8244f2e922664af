/*
 * Starts the browser monitoring library and wraps it as the same `MonitoringClient` that phones
 * use. URLs are rewritten in one place, just before an event is sent. What the browser library has
 * no use for here, such as the source of an error, the kind of an action and the key of a view, is
 * dropped.
 */
import type { MonitoringClient, MonitoringSettings } from './monitoring';
import { withoutQuery } from './withoutQuery';

export const loadMonitoringClient = async (settings: MonitoringSettings): Promise<MonitoringClient> => {
  const { datadogRum } = await import('@datadog/browser-rum');

  datadogRum.init({
    clientToken: settings.clientToken,
    applicationId: settings.applicationId,
    site: 'datadoghq.com',
    service: settings.service,
    env: settings.environment,
    version: settings.versionSuffix,
    sessionSampleRate: settings.sessionSampleRate,
    sessionReplaySampleRate: 0,
    traceSampleRate: settings.resourceTraceSampleRate,
    trackUserInteractions: true,
    // Pressed elements are otherwise reported with their text, which could be a recovery phrase.
    defaultPrivacyLevel: 'mask',
    enablePrivacyForActionName: true,
    trackResources: true,
    trackLongTasks: true,
    trackViewsManually: true,
    allowedTracingUrls: settings.firstPartyHosts.map(host => ({
      match: (address: string) => new URL(address).host === host,
      propagatorTypes: ['datadog', 'b3'],
    })),
    // Changes the event in place; returning true lets it be sent.
    beforeSend: event => {
      event.view.url = withoutQuery(event.view.url);
      // An empty or missing referrer stays as it is.
      event.view.referrer = event.view.referrer && withoutQuery(event.view.referrer);
      if (event.type === 'resource') event.resource.url = withoutQuery(event.resource.url);
      // Only errors that come from a request have a resource.
      if (event.type === 'error' && event.error.resource)
        event.error.resource.url = withoutQuery(event.error.resource.url);
      return true;
    },
  });

  return {
    addError: ({ message, stack, attributes }) => {
      const error = new Error(message);
      // Without a given stack, the error keeps its own, which points here.
      if (stack) error.stack = stack;
      datadogRum.addError(error, attributes);
    },
    addAction: (name, attributes) => datadogRum.addAction(name, attributes),
    startAction: (name, context) => datadogRum.startAction(name, { context }),
    stopAction: (name, context) => datadogRum.stopAction(name, { context }),
    addTiming: name => datadogRum.addTiming(name),
    setUser: user => (user ? datadogRum.setUser(user) : datadogRum.clearUser()),
    // Views are tracked manually, so one begins when this is called, not when the address changes.
    startView: (_key, name) => datadogRum.startView(name),
  };
};
