/*
 * Keeps the last three viewed users as one text in synchronous storage. Pure functions compute the
 * new text, `edit` applies them to what is stored, and the hook reads the same key for display.
 */
import { useCurrentUser } from '@/account/signedIn';
import { recentlyViewedUsersKey, storage, useStoredString } from '@/storage/syncStorage';

const maxUsers = 3;

/** The stored text holds zuns joined by commas, oldest first. */
const parse = (stored = '') => stored.split(',').filter(Boolean).map(Number);

/** A repeated view keeps its place. */
export const addViewed = (stored: string | undefined, zun: number) => {
  const zuns = parse(stored);
  // With '1,2,3', viewing 4 gives four zuns, of which the last three stay: '2,3,4'. Viewing 2
  // changes nothing.
  return (zuns.includes(zun) ? zuns : [...zuns, zun].slice(-maxUsers)).join(',');
};

export const removeViewed = (stored: string | undefined, zun: number) =>
  parse(stored)
    .filter(other => other !== zun)
    .join(',');

const edit = (change: (stored: string | undefined) => string) => {
  // Reads storage, not the rendered text, so that several edits before the next render build on
  // each other.
  const stored = storage.getString(recentlyViewedUsersKey);
  const changed = change(stored);
  if (changed !== stored) storage.set(recentlyViewedUsersKey, changed);
};

export const useRecentlyViewedUsers = () => {
  const [stored] = useStoredString(recentlyViewedUsersKey);
  const viewerZun = useCurrentUser()?.zun;
  return {
    /** Newest first. */
    getRecentlyViewedUsers: () => parse(stored).reverse(),
    updateRecentlyViewedUsers: ({ zun }: { zun: number }) => {
      // The viewer's own profile isn't recorded.
      if (zun !== viewerZun) edit(text => addViewed(text, zun));
    },
    clearRecentlyViewedUser: ({ zun }: { zun: number }) => edit(text => removeViewed(text, zun)),
    clearAllRecentlyViewedUsers: () => edit(() => ''),
  };
};
