import { usePrefetchUserFollowingChannels } from '@/api/channels/channelLists';
import { usePrefetchComposerChannelSuggestions } from '@/api/composer/channelSuggestions';
import { AnimatedPressableCircle } from '@/components/buttons/AnimatedPressableCircle';
import { useHomeScreenSelectedFeed } from '@/components/feed/shell/HomeScreenSelectedFeed';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { useNavigate } from '@/routing/useNavigationMethods';

const feedsOfAllChannels = new Set(['home', 'following', 'trending']);

/** Opens the composer in the selected page's channel. */
export const HomeComposeButton = () => {
  const { colors } = useTheme();
  const { feedKey = 'home' } = useHomeScreenSelectedFeed();
  const prefetchFollowingChannels = usePrefetchUserFollowingChannels();
  const prefetchSuggestions = usePrefetchComposerChannelSuggestions();
  const navigate = useNavigate();
  return (
    <AnimatedPressableCircle
      background="active"
      accessibilityLabel="New quib"
      // Prefetch the composer's channels so that they are ready when it opens.
      onPressIn={() => {
        void prefetchFollowingChannels({ forComposer: true });
        void prefetchSuggestions({ quibText: '' });
      }}
      onPress={() =>
        feedsOfAllChannels.has(feedKey)
          ? navigate('CreateQuib', {})
          : navigate('CreateQuib', createQuibParamsWithIntent({ channelKey: feedKey }))
      }
    >
      <Octicons name="pencil" size={24} color={colors.textLight} />
    </AnimatedPressableCircle>
  );
};
