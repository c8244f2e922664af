/*
 * Adds or removes a quib's bookmark, depending on its state when the hook last rendered. The
 * matching request, texts and toast are picked together, and the step runs through a guard shared
 * by all users of the hook.
 */
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { useBookmarkQuib, useRemoveQuibBookmark } from '@/api/quibs/quibActions';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { BookmarkError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { oneAtATime } from '@/utilities/oneAtATime';

const bookmarking = {
  failure: 'Failed to bookmark quib',
  success: 'Added to bookmarks',
  toast: { type: 'quibBookmarked', duration: 5000, placement: 'bottom' },
} as const;

const removing = {
  failure: 'Failed to remove bookmark from quib',
  success: 'Removed from bookmarks',
  toast: { type: 'quibBookmarkRemoved', duration: 3000, placement: 'bottom' },
} as const;

/**
 * Lives outside the hook, so the same quib shown in two places goes through one guard, keyed by
 * its hash.
 */
const changeBookmark = oneAtATime();

/** Toggles the quib's bookmark. */
export const useBookmarkStep = (quib: QuibRecord) => {
  const bookmarkQuib = useBookmarkQuib();
  const removeQuibBookmark = useRemoveQuibBookmark();
  const trackQuibReaction = useTrackQuibReaction();
  const toast = useRootToast();
  const isBookmarked = !!quib.viewerContext?.bookmarked;

  const { hash, author } = quib;
  const step = async () => {
    // True means that the tap takes a bookmark away. The event is sent before the request, so
    // failed attempts are tracked too.
    const undo = isBookmarked;
    trackQuibReaction({ quibHash: hash, type: QuibReactionType.Bookmark, undo, quibZun: author.zun });
    const write = isBookmarked ? removeQuibBookmark : bookmarkQuib;
    const words = isBookmarked ? removing : bookmarking;
    try {
      await write({ quib });
      // Clears earlier toasts, so quick changes don't pile up messages that contradict each other.
      toast.hideAll();
      toast.show(words.success, words.toast);
    } catch (error) {
      toast.show(words.failure, { type: 'danger' });
      trackError(new BookmarkError({ error, hash }));
    }
  };
  return () => changeBookmark(hash, step);
};
