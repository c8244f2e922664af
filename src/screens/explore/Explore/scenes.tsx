/*
 * Provides the four result tabs, each of which runs its own search for `q` and hands the pages to
 * `ResultList`. The top tab combines three searches, with users and channels as the header of the
 * quib list. The tabs differ in how far their window grows at a time and in how they treat missing
 * data. Analytics wrap the users and channels tabs, and their rows report a click.
 */
import { ScrollView } from 'react-native';
import { EventingProvider } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { apiChannelKeyExtractor } from '@/api/channels/channelLists';
import { useSearchChannels, useSearchQuibs } from '@/api/explore/search';
import { useSearchUsers } from '@/api/explore/searchUsers';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { ListChannel } from '@/components/channels/ListChannel';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { extractQuibKey } from '@/components/quibs/layout';
import { Quib } from '@/components/quibs/Quib';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { User } from '@/components/users/User';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';
import { usePush } from '@/routing/useNavigationMethods';
import { uniqueBy } from '@/utilities/uniqueBy';
import { ResultList } from './ResultList';
import { Heading, TopMatches } from './TopMatches';

/**
 * `setTab` is for scenes that link to another tab, as `SearchTop` does.
 */
export type SceneProps = { q: string; setTab: (key?: string) => void };

/**
 * Shared by the top and recent tabs. Defined once outside the components, so `renderItem` keeps
 * its identity from one render to the next.
 */
const quibRows = {
  renderItem: ({ item }: { item: QuibRecord }) => <Quib quib={item} shouldFadeInImages={false} />,
  keyExtractor: extractQuibKey,
  emptyMessage: 'No results match your query.',
};

export const SearchTop = ({ q, setTab }: SceneProps) => {
  const quibs = useSearchQuibs({ q, limit: 10 });
  const { flatData: users = [] } = useSearchUsers({ q, limit: 5 });
  const { flatData: channels = [], isPending } = useSearchChannels({ q, limit: 5 });
  const matches = <TopMatches users={users} channels={channels} setTab={setTab} />;
  // Users or channels are shown by themselves while there are no quibs, so they need not wait.
  // With nothing at all, the loading view depends on the channel search still being pending. After
  // that an empty list falls through to `ResultList`, which shows the message.
  if (!quibs.flatData?.length) {
    if (users.length || channels.length)
      return <ScrollView keyboardShouldPersistTaps="handled">{matches}</ScrollView>;
    if (isPending) return <FullScreenLoadingIndicator debugName="SearchTop" />;
  }
  // The infinite step means that loaded quibs are not held back by the window, unlike in the other
  // tabs.
  return (
    <ResultList
      {...quibRows}
      name="SearchTop"
      items={quibs.flatData ?? []}
      search={quibs}
      step={Number.POSITIVE_INFINITY}
      ListHeaderComponent={
        <>
          {matches}
          <Heading title="Quibs" />
        </>
      }
      // The channels arrive after the quibs, and should appear rather than be scrolled past.
      maintainVisibleContentPosition={{ disabled: true }}
    />
  );
};

export const SearchRecent = ({ q }: SceneProps) => {
  // The check keeps an empty `q` empty, where the template would otherwise turn it into a search
  // for the sort term alone. "cats" becomes "cats sort:recent".
  const quibs = useSearchQuibs({ q: q && `${q} sort:recent`, limit: 10 });
  return (
    <ResultList
      {...quibRows}
      name="SearchRecent"
      items={quibs.flatData ?? []}
      search={quibs}
      step={5}
      lookAhead={5}
    />
  );
};

export const SearchUsers = ({ q }: SceneProps) => {
  const users = useSearchUsers({ q });
  const { trackEvent } = useAnalytics();
  const push = usePush();
  // Users are made unique by the same key that the list uses, because a user returned on two pages
  // would otherwise give two rows with one key.
  return (
    <EventingProvider on="search-users">
      <ResultList
        name="SearchUsersList"
        items={uniqueBy(users.flatData ?? [], userKeyExtractor)}
        search={users}
        step={10}
        keyExtractor={userKeyExtractor}
        emptyMessage="No users match your query."
        renderItem={({ item: user }) => (
          <User
            user={user}
            displayNameStyle="direct"
            followButtonTextForFollowers="Follow Back"
            onUserPressCallback={() => {
              // The event is sent before navigating. This callback does the navigation as well, so
              // removing it would lose more than the tracking.
              trackEvent(SharedAmpEvent.ClickSearchResult, { type: 'user' });
              push('User', { zun: user.zun, username: user.username });
            }}
          />
        )}
      />
    </EventingProvider>
  );
};

export const SearchChannels = ({ q }: SceneProps) => {
  const channels = useSearchChannels({ q });
  const { trackEvent } = useAnalytics();
  // Tests for missing data, not for an empty array, which goes on to the list and its message. The
  // failure view needs an error and no request under way, so pressing retry brings back the
  // loading view while the request runs.
  if (!channels.flatData) {
    return channels.isError && !channels.isFetching ? (
      <LoadFailureIndicator retry={channels.refetch} />
    ) : (
      <FullScreenLoadingIndicator debugName="ChannelSearch" />
    );
  }
  // The row callback sends the event and does not navigate, unlike the one for users.
  return (
    <EventingProvider on="search-channels">
      <ResultList
        name="ChannelsSearchTab"
        items={channels.flatData}
        search={channels}
        step={10}
        keyExtractor={apiChannelKeyExtractor}
        emptyMessage="No channels match your query."
        renderItem={({ item }) => (
          <ListChannel
            channel={item}
            actionComponent="follow-button"
            onPressCallback={() => trackEvent(SharedAmpEvent.ClickSearchResult, { type: 'channel' })}
          />
        )}
      />
    </EventingProvider>
  );
};
