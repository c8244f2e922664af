import { navigationContainer } from '@/routing/navigationActions';

const longestWaits = 50;
const waitLength = 50;

/** Whether the navigation was ready in time: what opened the app arrives before its screens do. */
export const waitForNavigation = async () => {
  for (let waits = 0; waits < longestWaits && !navigationContainer.isReady(); waits += 1) {
    await new Promise(resolve => setTimeout(resolve, waitLength));
  }
  return navigationContainer.isReady();
};
