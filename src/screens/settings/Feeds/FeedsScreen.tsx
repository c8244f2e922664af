/*
 * Lets the user pick which feed opens first, home or following. The choice is stored through
 * usePreference, and once saved it clears the cached response that the home screen reads its
 * default from. An event is recorded for each choice.
 */
import { useQueryClient } from '@tanstack/react-query';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { flushPersistedCache } from '@/api/cache/PersistedCacheProvider';
import { usePurgeHighlightedChannels } from '@/api/channels/channelLists';
import { SelectOne } from '@/components/fields/SelectOne';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { SettingsPage } from '../settingsLayout';
import { usePreference } from '../usePreference';

/**
 * The const assertion keeps the values as 'home' and 'following' instead of plain strings,
 * matching the type of the preference.
 */
const options = [
  { value: 'home', title: 'Home' },
  { value: 'following', title: 'Following' },
] as const;

const FeedsScreenContent = () => {
  const { trackEvent } = useAnalytics();
  const purgeHighlightedChannels = usePurgeHighlightedChannels();
  const queryClient = useQueryClient();
  // The home screen takes its default feed from that response, so its stored copy must go before any restart.
  const onSaved = () => Promise.all([purgeHighlightedChannels(), flushPersistedCache(queryClient)]);
  // Home is the fallback when no preference has been stored. The cache work hangs on onSaved, so
  // it is not started by the press itself.
  const [feed, setFeed] = usePreference('defaultFeed', 'home', { onSaved });
  // The event goes out before the preference is set, so it records the choice and doesn't confirm
  // a save.
  const choose = (type: typeof feed) => {
    trackEvent(SharedAmpEvent.SetDefaultFeed, { type });
    setFeed(type);
  };
  return (
    <SettingsPage>
      <Text2 color="muted">
        Selected feed will appear first whenever you open Brimlark. You may need to restart your Brimlark app
        to see the update.
      </Text2>
      <SelectOne options={options} value={feed} onChange={choose} hideDividerOnLastOption />
    </SettingsPage>
  );
};

export const FeedsScreen = buildScreen({ name: 'Feeds' }, FeedsScreenContent);
