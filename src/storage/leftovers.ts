import { storage, useStoredBoolean } from './syncStorage';

/** What an account leaves outside the app's own stores. */
const leftovers = ['mini-app-data', 'outside-wallet', 'push-registration'] as const;
type Leftover = (typeof leftovers)[number];

const ownKey = (leftover: Leftover) => `own-${leftover}`;
const formerKey = (leftover: Leftover) => `former-${leftover}`;

/** Call it once the account in use leaves something. */
export const noteLeftover = (leftover: Leftover) => storage.set(ownKey(leftover), true);

/** Call it once that is removed while the account is still in use. */
export const forgetLeftover = (leftover: Leftover) => storage.delete(ownKey(leftover));

/** Call it when an account's key is deleted. */
export const disownLeftovers = () => {
  for (const leftover of leftovers) {
    if (!storage.getBoolean(ownKey(leftover))) continue;
    storage.set(formerKey(leftover), true);
    storage.delete(ownKey(leftover));
  }
};

/**
 * Whether there is something of an account that has signed out, and a function for when it is removed. Stored, because
 * the sign-out may have ended without the part of the app that can remove it, or the app been closed.
 */
export const useFormerLeftover = (leftover: Leftover) => {
  const [isLeft, setIsLeft] = useStoredBoolean(formerKey(leftover));
  return [!!isLeft, () => setIsLeft(undefined)] as const;
};

/** For what must be gone before the account in use gets one of its own. */
export const removeFormerLeftover = (leftover: Leftover, remove: () => void) => {
  if (!storage.getBoolean(formerKey(leftover))) return;
  remove();
  storage.delete(formerKey(leftover));
};
