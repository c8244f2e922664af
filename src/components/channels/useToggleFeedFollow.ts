import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useCreateFeedFollow, useDeleteFeedFollow } from '@/api/channels/channelFollows';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';

export type FeedFollowToggle = {
  channel: ChannelRecord;
  isViewerFollowing?: boolean;
  /** Where the button is, for analytics. */
  location: string;
  /** Runs after each attempt with the state that was asked for, whether it worked or not. */
  onClickCallback?: (follow: boolean) => void;
};

/** The action of a channel's follow button. The writes themselves refresh the lists that change. */
export const useToggleFeedFollow = ({
  channel,
  isViewerFollowing,
  location,
  onClickCallback,
}: FeedFollowToggle) => {
  const { zun } = useCurrentUser_UNSAFE();
  const createFeedFollow = useCreateFeedFollow();
  const deleteFeedFollow = useDeleteFeedFollow();
  const toast = useRootToast();
  const feedKey = channel.key;

  return useAsyncAction(
    async () => {
      const follow = !isViewerFollowing;
      const write = follow ? createFeedFollow : deleteFeedFollow;
      await write({ feedKey, zun, location }).catch(error => {
        toast.show('Unable to follow feed', { type: 'danger' });
        trackError(error);
      });
      onClickCallback?.(follow);
    },
    { key: feedKey },
  );
};
