import { useEffect } from 'react';
import { Platform } from 'react-native';
import { deferredPrompts } from '@/components/prompts/Prompts';
import { useSplash } from '@/state/Splash';
import { scheduleLowPriorityPromises } from '@/utilities/scheduling';
import { deferredFeedSections } from './drawer/InnerDrawerContent';
import { preloadScreens } from './getScreen';

/** Leaves the first screen time to fill. */
const preloadDelay = 500;

/** In a browser, downloads the code that start-up left out, so that it is there before the user asks for it. */
export const usePreloadCode = () => {
  const { isAppInitialized } = useSplash();
  useEffect(() => {
    if (Platform.OS !== 'web' || !isAppInitialized) return;
    const timer = setTimeout(
      () => scheduleLowPriorityPromises([preloadScreens, deferredPrompts.load, deferredFeedSections.load]),
      preloadDelay,
    );
    return () => clearTimeout(timer);
  }, [isAppInitialized]);
};
