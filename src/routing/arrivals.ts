import { getInitialURL } from 'expo-linking';
import { trackError } from '@/app/errors/trackError';
import { navigationContainer } from './moves';

const longestWaits = 50;
const waitLength = 50;

/** Whether the navigation was ready in time: what opened the app arrives before its screens do. */
export const waitForNavigation = async () => {
  for (let waits = 0; waits < longestWaits && !navigationContainer.isReady(); waits += 1) {
    await new Promise(resolve => setTimeout(resolve, waitLength));
  }
  return navigationContainer.isReady();
};

/**
 * The link that started the app. The navigation is drawn anew at each sign-in and sign-out, yet a link that has led
 * somewhere isn't followed again.
 */
export const initialLink = {
  url: undefined as string | null | undefined,
  isSpent: false,
  read: async () => {
    initialLink.url ??= await getInitialURL().catch(error => {
      trackError(error);
      return null;
    });
  },
};
