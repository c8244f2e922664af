/*
 * Starts monitoring in production builds that have both credentials, and then routes reported
 * errors to it. Otherwise it sets no error reporter.
 */
import { nativeBuildVersion } from 'expo-application';
import { type PropsWithChildren, useState } from 'react';
import { setErrorReporter } from '@/errors/trackError';
import { monitoring } from '@/platform/monitoring';
import { datadogApplicationId, datadogClientToken, isProd, serverConfiguration } from '@/settings';
import { getDatadogRUMSamplingRate } from '@/storage/syncStorage';

const startMonitoring = () => {
  if (!isProd || !datadogClientToken || !datadogApplicationId) return;
  monitoring.start({
    clientToken: datadogClientToken,
    applicationId: datadogApplicationId,
    environment: 'prod',
    service: 'brimlark-mobile',
    sessionSampleRate: getDatadogRUMSamplingRate() ?? 10,
    resourceTraceSampleRate: 20,
    longTaskThreshold: 100,
    versionSuffix: nativeBuildVersion ?? undefined,
    firstPartyHosts: [new URL(serverConfiguration.baseApiUrl).host],
  });
  // The source follows the spread, so it overrides one in the report.
  setErrorReporter(report => monitoring.addError({ ...report, source: 'custom' }));
};

/** Starts monitoring before its children first render. */
export const WrappedDatadogProvider = ({ children }: PropsWithChildren) => {
  // A state initializer runs during the first render; an effect would run only after the children
  // had rendered.
  useState(startMonitoring);
  return children;
};
