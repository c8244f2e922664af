import { takeLink } from '@/platform/incomingLinks';

/**
 * The link that launched the app. The navigation remounts on sign-in and sign-out, but a handled link must not be
 * opened again.
 */
export const initialLink = {
  url: null as string | null,
  isSpent: false,
  /** On Android, the app's screen can be closed and launched again while its JavaScript lives on. */
  receive: () => {
    const url = takeLink();
    if (url) Object.assign(initialLink, { url, isSpent: false });
  },
};
