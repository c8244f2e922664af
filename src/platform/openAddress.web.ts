/*
 * Opens addresses from a browser page: web pages in a new tab, other allowed schemes by navigating
 * the current one. Both refusals come before either way of opening.
 */
import { isOpenableAddress, isWebAddress } from './openableAddress';
import { refuseSystemOnlyLink } from './systemOnlyLinks';

export const openAddress = async (address: string, isAllowed = isOpenableAddress) => {
  if (!isAllowed(address) || refuseSystemOnlyLink(address)) return false;
  // With `noopener`, `window.open` returns null even when it succeeds, so its result can't tell
  // whether a tab opened.
  if (isWebAddress(address)) window.open(address, '_blank', 'noopener');
  else window.location.assign(address);
  return true;
};

export const openInAppBrowser = async (address: string, _options?: object) =>
  isWebAddress(address) && openAddress(address);

/** Pages open in tabs of their own, which the app can't close. */
export const dismissInAppBrowser = async () => {};
