/*
 * Passes monitoring calls on to a client that is loaded on `start`, so callers neither wait for it
 * nor handle its errors. Calls made while it loads are run in order once it is ready. The client
 * modules implement `MonitoringClient` and import this module for its types alone, so the two
 * don't depend on each other at run time.
 */
import { lazyClient } from './lazyClient';
import { loadMonitoringClient } from './monitoringClient';

type Attributes = Record<string, unknown>;

/** `source` marks failures in program code, `custom` those that the app reports itself. */
type MonitoredError = {
  message: string;
  source: 'custom' | 'source';
  stack?: string;
  attributes?: object;
};

/**
 * Further fields are allowed beside the id and the email, and go to the service with them.
 */
type MonitoredUser = { id: string; email?: string } & Attributes;

export type MonitoringClient = {
  addError: (error: MonitoredError) => unknown;
  /**
   * Without a `kind` the action counts as custom.
   */
  addAction: (name: string, attributes?: Attributes, kind?: 'custom' | 'tap') => unknown;
  /** Starts a timed action; `stopAction` with the same name ends it. */
  startAction: (name: string, attributes?: Attributes) => unknown;
  stopAction: (name: string, attributes?: Attributes) => unknown;
  addTiming: (name: string) => unknown;
  setUser: (user: MonitoredUser | undefined) => unknown;
  startView: (key: string, name: string) => unknown;
};

export type MonitoringSettings = {
  clientToken: string;
  applicationId: string;
  environment: string;
  service: string;
  sessionSampleRate: number;
  resourceTraceSampleRate: number;
  longTaskThreshold: number;
  versionSuffix?: string;
  /** The hosts whose requests carry trace headers. */
  firstPartyHosts: string[];
};

const { load, withClient } = lazyClient<MonitoringClient>();

export const monitoring: MonitoringClient & { start: (settings: MonitoringSettings) => void } = {
  // Only the first call loads a client: later settings are ignored, even if that load failed.
  start: settings => load(() => loadMonitoringClient(settings)),
  // The arrow returns the client's result, so that a promise that rejects is caught in
  // `withClient` too.
  addError: error => withClient(client => client.addError(error)),
  addAction: (name, attributes, kind) => withClient(client => client.addAction(name, attributes, kind)),
  startAction: (name, attributes) => withClient(client => client.startAction(name, attributes)),
  stopAction: (name, attributes) => withClient(client => client.stopAction(name, attributes)),
  addTiming: name => withClient(client => client.addTiming(name)),
  setUser: user => withClient(client => client.setUser(user)),
  startView: (key, name) => withClient(client => client.startView(key, name)),
};
