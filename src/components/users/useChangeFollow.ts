/*
 * Gives a follow button its two behaviours: one hook writes or removes the follow, the other
 * answers a press while following is disabled. The first returns an async function that reports
 * failure through its boolean result instead of throwing, so callers branch on that value. The
 * second writes nothing and only navigates or prompts.
 */
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import type { UserRecord } from '@/api/records/UserRecord';
import { useCreateFollow, useDeleteFollow } from '@/api/users/follows';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { usePush } from '@/routing/useNavigationMethods';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useUserLinkHelpers } from '@/state/UserLinkHelpers';
import { followsDisabledPromptKey } from '@/storage/promptKeys';

/** Follows or unfollows, tells the viewer when that fails, and resolves to whether it worked. */
export const useChangeFollow = () => {
  const follower = useGloballyCachedCurrentUser();
  const createFollow = useCreateFollow();
  const deleteFollow = useDeleteFollow();
  const { show } = useToast();
  return async (followee: UserRecord, follow: boolean) => {
    // Without a cached current user there is nobody to follow as, so this resolves to false with
    // neither a toast nor an error report.
    if (!follower) return false;
    const write = follow ? createFollow : deleteFollow;
    try {
      // The await keeps a rejected write inside the `try`. Returning the bare promise would pass
      // the rejection on to the caller.
      await write({ followee, follower });
      return true;
    } catch (error) {
      show('Unable to follow user', { type: 'danger' });
      trackError(error);
      return false;
    }
  };
};

/** At the follow limit, a press opens the profile or, if already there, an explanation. */
export const useExplainDisabledFollow = ({ zun, username }: UserRecord) => {
  const { shouldLinkToUser } = useUserLinkHelpers();
  const { showGlobalPrompt } = useGlobalPrompts();
  const push = usePush();
  return () => {
    if (shouldLinkToUser({ zun })) push('User', { zun, username });
    else showGlobalPrompt({ key: followsDisabledPromptKey });
  };
};
