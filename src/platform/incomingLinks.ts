import { addEventListener, clearInitialURL, getLinkingURL } from 'expo-linking';

const longestRepeat = 1000;

let latest = { url: '', time: 0 };

/** Whether the link has just come before: a double tap hands it over twice, and the system may too. */
const isRepeated = (url: string) => {
  const { url: formerUrl, time } = latest;
  latest = { url, time: performance.now() };
  return url === formerUrl && latest.time - time < longestRepeat;
};

/**
 * The link that the system handed to the app last, unless it was taken or reported before. The system itself would
 * name it again whenever the JavaScript or Android's activity starts anew.
 */
export const takeLink = () => {
  const url = getLinkingURL();
  clearInitialURL();
  return url && isRepeated(url) ? null : url;
};

/** Reports the links that the system hands to the running app. Returns a function that stops listening. */
export const addLinkListener = (listener: (url: string) => void) => {
  const subscription = addEventListener('url', ({ url }) => {
    clearInitialURL();
    if (!isRepeated(url)) listener(url);
  });
  return () => subscription.remove();
};
