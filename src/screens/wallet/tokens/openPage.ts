/*
 * Opens a web page in the in-app browser and reports a failure instead of rejecting.
 */
import { trackError } from '@/errors/trackError';
import { openInAppBrowser } from '@/platform/openAddress';

export const openPage = (url: string) =>
  openInAppBrowser(url, { dismissButtonStyle: 'close', readerMode: false }).catch(trackError);
