import { navigationContainer } from '@/routing/navigationActions';

const maxAttempts = 50;
const waitLength = 50;

/** Resolves to whether the navigation became ready in time; launch links arrive before the screens mount. */
export const waitForNavigation = async () => {
  for (let waits = 0; waits < maxAttempts && !navigationContainer.isReady(); waits += 1) {
    await new Promise(resolve => setTimeout(resolve, waitLength));
  }
  return navigationContainer.isReady();
};
