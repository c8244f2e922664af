import { usePrefetchUserFollowingChannels } from '@/api/channels/channelLists';
import { usePrefetchComposerChannelSuggestions } from '@/api/composer/channelSuggestions';
import { ComposeButton } from '@/components/feed/ComposeButton';
import { useHomeScreenSelectedFeed } from '@/components/feed/shell/HomeScreenSelectedFeed';

const feedsOfAllChannels = new Set(['home', 'following', 'trending']);

/** Opens the composer in the selected page's channel. */
export const HomeComposeButton = () => {
  const { feedKey = 'home' } = useHomeScreenSelectedFeed();
  const prefetchFollowingChannels = usePrefetchUserFollowingChannels();
  const prefetchSuggestions = usePrefetchComposerChannelSuggestions();
  return (
    <ComposeButton
      intent={feedsOfAllChannels.has(feedKey) ? undefined : { channelKey: feedKey }}
      // Prefetch the composer's channels so that they are ready when it opens.
      onPressIn={() => {
        void prefetchFollowingChannels({ forComposer: true });
        void prefetchSuggestions({ quibText: '' });
      }}
    />
  );
};
