import { hide, preventAutoHideAsync } from 'expo-splash-screen';
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

/** Gives the first screen time to be painted. */
const dismissSplashDelay = 50;

export const keepSplash = () => {
  preventAutoHideAsync().catch(() => undefined);
};

let isHideScheduled = false;

/** Later calls are no-ops. */
export const hideSplashSoon = () => {
  if (isHideScheduled) return;
  isHideScheduled = true;
  setTimeout(hide, dismissSplashDelay);
};

const useSplashState = () => {
  const [isAppInitialized, setIsAppInitialized] = useState(false);
  return {
    isAppInitialized,
    /** Called by whichever screen is ready first. */
    onAppInitialized: () => {
      setIsAppInitialized(true);
      hideSplashSoon();
    },
  };
};

export const [SplashProvider, useSplash] = createStateContext(useSplashState, {
  isAppInitialized: false,
  onAppInitialized: () => {},
});
