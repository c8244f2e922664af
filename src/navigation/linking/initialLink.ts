import { getInitialURL } from 'expo-linking';
import { trackError } from '@/errors/trackError';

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
