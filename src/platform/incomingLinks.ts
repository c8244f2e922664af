import { addEventListener, clearInitialURL, getLinkingURL } from 'expo-linking';

/**
 * The link that the system handed to the app last, unless it was taken or reported before. The system itself would
 * name it again whenever the JavaScript or Android's activity starts anew.
 */
export const takeLink = () => {
  const url = getLinkingURL();
  clearInitialURL();
  return url;
};

/** Reports the links that the system hands to the running app. Returns a function that stops listening. */
export const addLinkListener = (listener: (url: string) => void) => {
  const subscription = addEventListener('url', ({ url }) => {
    clearInitialURL();
    listener(url);
  });
  return () => subscription.remove();
};
