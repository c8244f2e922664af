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
    initialLink.url ??= await getInitialURL().catch(error => {
      trackError(error);
      return null;
    });
  },
};
