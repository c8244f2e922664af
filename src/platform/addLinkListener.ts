import { addEventListener } from 'expo-linking';

/** Reports the links that the system hands to the running app. Returns a function that stops listening. */
export const addLinkListener = (listener: (url: string) => void) => {
  const subscription = addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
};
