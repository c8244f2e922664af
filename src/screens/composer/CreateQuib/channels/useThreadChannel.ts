import { useNonSuspenseChannelFromGlobalCache } from '@/api/channels/channels';
import { useThreadValue } from '../ComposerProvider';

/**
 * The thread's channel. One that doesn't take the viewer's quibs stays chosen once something is written: a thread for
 * its members must not go to Home instead. A reply goes wherever its parent is.
 */
export const useThreadChannel = () => {
  const channelKey = useThreadValue(thread => (thread.parentQuibHash ? undefined : thread.channelKey));
  const {
    data: channel,
    isFetching,
    isLoading,
  } = useNonSuspenseChannelFromGlobalCache({
    key: channelKey,
    reduceStaleness: true,
  });
  const isClosed = !!channelKey && !isFetching && channel?.viewerContext?.canQuib === false;
  return { channelKey, imageUrl: channel?.imageUrl, isLoading, isClosed };
};
