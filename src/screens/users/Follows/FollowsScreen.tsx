/*
 * Shows a user's follow lists as tabs that can be pressed or swiped. The user comes from the
 * route, either directly as a `zun` or through a lookup by username, which leads to the not-found
 * screen if it gives no user. One selected key drives both the tab bar and the pager, and a press,
 * a swipe or the `initialTab` parameter sets it.
 */
import { CommonActions, useNavigation } from '@react-navigation/native';
import { Suspense, useEffect, useState } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useUserByUsername } from '@/api/users/users';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { ControlledPager } from '@/components/tabs/ControlledPager';
import { buildCollapsibleTabBar } from '@/components/tabs/tabBars';
import { ReplaceWithNotFound } from '@/routing/ReplaceWithNotFound';
import { Followers, FollowersYouKnow, Following } from './followLists';

/** Equally wide tabs would cut off the first title. */
const TabBar = buildCollapsibleTabBar();

/**
 * `key` is what `initialTab` is matched against. Titles have to be unique as well, because the tab
 * bar reports a press by title.
 */
const allTabs = [
  { key: 'followersYouKnow', title: 'Followers you know', List: FollowersYouKnow },
  { key: 'followers', title: 'Followers', List: Followers },
  { key: 'following', title: 'Following', List: Following },
];
/**
 * Drops the followers you know, which make no sense on the viewer's own page. This relies on that
 * tab being first.
 */
const ownTabs = allTabs.slice(1);

type InitialTab = { initialTab: string | undefined };

const FollowTabs = ({ zun, initialTab }: InitialTab & { zun: number }) => {
  const navigation = useNavigation();
  const isViewer = useCurrentUser_UNSAFE().zun === zun;
  const tabs = isViewer ? ownTabs : allTabs;
  const [selected, setSelected] = useState(initialTab);
  // The index depends on the set of tabs: `following` is 1 for the viewer and 2 for anyone else. A
  // missing or unknown key gives -1, which becomes 0, so `followersYouKnow` on the viewer's own
  // page opens Followers.
  const index = Math.max(
    0,
    tabs.findIndex(({ key }) => key === selected),
  );

  // Clearing the parameter runs the effect again with `undefined`. The early return then keeps the
  // selection instead of wiping it.
  useEffect(() => {
    if (!initialTab) return;
    setSelected(initialTab);
    // So that a later navigation to the same tab selects it again.
    navigation.dispatch(CommonActions.setParams({ initialTab: undefined }));
  }, [initialTab, navigation]);

  // Each list has its own error boundary and loading state, so one that fails or is still loading
  // leaves the tab bar and the other lists usable.
  return (
    <>
      <TabBar
        index={index}
        tabNames={tabs.map(({ title }) => title)}
        onTabPress={name => setSelected(tabs.find(({ title }) => title === name)?.key)}
      />
      <ControlledPager lazy index={index} onSwipe={page => setSelected(tabs[page]?.key)}>
        {tabs.map(({ key, List }) => (
          <RetryableErrorBoundary key={key}>
            <Suspense fallback={<FullScreenLoadingIndicator debugName="FollowsScreen" />}>
              <List zun={zun} isViewer={isViewer} />
            </Suspense>
          </RetryableErrorBoundary>
        ))}
      </ControlledPager>
    </>
  );
};

const FollowTabsByUsername = ({ username, initialTab }: InitialTab & { username: string }) => {
  // An undefined `zun` replaces the screen at once, so it has to mean that there is no such user,
  // not that the lookup is still running.
  const zun = useUserByUsername({ username }).data?.result.user.zun;
  return zun === undefined ? <ReplaceWithNotFound /> : <FollowTabs zun={zun} initialTab={initialTab} />;
};

/** A known zun needs no lookup, so cached lists also open offline. */
const FollowsScreenContent = ({ route: { params } }: ScreenProps<'Follows'>) =>
  params.zun === undefined ? (
    <FollowTabsByUsername username={params.username ?? ''} initialTab={params.initialTab} />
  ) : (
    <FollowTabs zun={params.zun} initialTab={params.initialTab} />
  );

export const FollowsScreen = buildScreen({ name: 'Follows' }, FollowsScreenContent);
