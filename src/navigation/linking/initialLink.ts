import { getInitialURL } from 'expo-linking';
import { trackError } from '@/errors/trackError';

/**
 * The link that launched the app. The navigation remounts on sign-in and sign-out, but a handled link must
 * not be opened again.
 */
export const initialLink = {
  url: undefined as string | null | undefined,
  isSpent: false,
  read: async () => {
    // Later, Android would name the last link that was opened.
    if (initialLink.url !== undefined) return;
    initialLink.url = await getInitialURL().catch(error => {
      trackError(error);
      return null;
    });
  },
};
