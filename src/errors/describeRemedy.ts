/*
 * Matches an error's class against the few failures that a user can act on, then looks through its
 * causes in the same way.
 */
import { Platform } from 'react-native';
import { isVellomireError, PaidForOtherAccountError, SecureStorageError, WrongClockError } from './errors';

const storageRemedy =
  Platform.OS === 'web'
    ? "Your browser doesn't let Brimlark store your key. Allow this site to store data, or use a window that isn't private, and try again."
    : "Your phone couldn't store your key. Restart it and try again.";

/** What the user can do about an error, if it is known. */
export const describeRemedy = (error: unknown): string | undefined => {
  if (error instanceof WrongClockError)
    return "Your device's clock is wrong. Set the right date and time, and try again.";
  if (error instanceof SecureStorageError) return storageRemedy;
  if (error instanceof PaidForOtherAccountError)
    return 'Your earlier payment is for another account. Try again to pay for this one.';
  // The outermost match wins. A BookmarkError caused by a WrongClockError has no advice of its
  // own, so the clock text is returned; a missing cause ends the search.
  return isVellomireError(error) && error.error ? describeRemedy(error.error) : undefined;
};
