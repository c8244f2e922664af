/*
 * Starts the experiment service when it mounts, shows the fallback until the start has finished,
 * and stops the service at unmount. Without an API key nothing is started and the children are
 * rendered at once. The context value is a module constant, so it never causes consumers to render
 * again.
 */
import { type PropsWithChildren, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { useVersion } from '@/account/Version';
import { ExperimentationContext } from '@/analytics/Experimentation';
import { logErrorInDevOnly, logInDevOnly } from '@/errors/devLog';
import { experiments } from '@/platform/experiments';
import { productAnalytics } from '@/platform/productAnalytics';
import { isProd, serverConfiguration, statsigApiKey, statsigEnv } from '@/settings';
import { runWhenIdle } from '@/utilities/scheduling';
import { useGetCachedCurrentUser } from './useGetCachedCurrentUser';

const startTimeout = 5000;

const experimentation = {
  trackExperimentationEvent: (name: string, metadata?: Record<string, string>, value?: string | number) => {
    logInDevOnly(`[StatSig] event: [${name}]: ${JSON.stringify(metadata)}`);
    // The event is logged later, when the caller has already returned, so an error has to be
    // caught inside this callback.
    runWhenIdle(() => {
      try {
        experiments.log(name, value, metadata);
      } catch (error) {
        logErrorInDevOnly(`[StatSig error]: ${error}`);
      }
    });
  },
  // Each parameter gets a property of its own: layer "a", parameter "b" and value true give {
  // "exp|a|b": "true" }.
  layerValueCallback: (layer: string, parameter: string, value: unknown) =>
    productAnalytics.setUserProperties({ [`exp|${layer}|${parameter}`]: String(value) }),
};

/**
 * Starts the experiment service for the signed-in user, and renders its children once the values have loaded.
 */
export const MobileExperimentationProvider = ({
  children,
  fallback,
}: PropsWithChildren<{ fallback?: ReactNode }>) => {
  const { nativeApplicationVersion, nativeBuildVersion } = useVersion();
  const getCachedCurrentUser = useGetCachedCurrentUser();
  // Ready from the start without a key, since the effect below then returns early and would never
  // end the fallback.
  const [isReady, setIsReady] = useState(!statsigApiKey);

  // As an effect event it reads the user and the version when called, without making them
  // dependencies that would restart the service.
  const start = useEffectEvent(async (apiKey: string) => {
    await experiments.start({
      apiKey,
      tier: statsigEnv,
      serverUrl: isProd ? `${serverConfiguration.baseApiUrl}/v2/ss/v1/` : undefined,
      startTimeout,
      user: {
        userID: getCachedCurrentUser()?.zun.toString(),
        appVersion: `${nativeApplicationVersion} (${nativeBuildVersion})`,
      },
    });
    setIsReady(true);
  });

  // Runs once per mount, so the user ID is read once too; another user's values need a fresh
  // mount.
  useEffect(() => {
    if (!statsigApiKey) return;
    start(statsigApiKey);
    return () => {
      experiments.stop();
    };
  }, []);

  return isReady ? (
    <ExperimentationContext value={experimentation}>{children}</ExperimentationContext>
  ) : (
    fallback
  );
};
