/*
 * Draws a profile as a header above tabs of lists, with a compose button and the follow-limit
 * prompt alongside. `UserProfile` exchanges the user it was given for the globally cached one and
 * sets up the providers; `Body`, inside them, picks the tab, records the visit and builds the
 * pages. A disclaimer takes the place of the tabs when the viewer context marks the user as
 * `invisible` or `nerfed`.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { EventingProvider } from '@/analytics/EventingProvider';
import { AmpEventsUsernameFallback } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { UserStarterPacks } from '@/components/explore/starterPackLists';
import { aboveComposeButton, ComposeButton } from '@/components/feed/ComposeButton';
import { CollapsibleTabs } from '@/components/tabs/CollapsibleTabs';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnFocus } from '@/routing/useOnFocus';
import { UserLinkHelpersProvider } from '@/state/UserLinkHelpers';
import { useRecentlyViewedUsers } from '@/state/useRecentlyViewedUsers';
import { NerfedAccountDisclaimer, UserVisibilityDisclaimer } from './disclaimers';
import { FollowsDisabledPrompt } from './FollowsDisabledPrompt';
import { UserProfileHeader } from './header/UserProfileHeader';
import { getAmpEventNamePerRoute, type ProfileTab } from './profileView';
import { UserLikedQuibs, UserQuibs, UserQuibsAndReplies } from './quibLists';

type Profile = { user: UserRecord; isCurrentUser: boolean };

/**
 * The order matters: a tab's position here is the index kept in state and given to
 * `CollapsibleTabs`.
 */
const tabs = [
  { key: 'quibs', title: 'Quibs', List: UserQuibs },
  { key: 'quibsAndReplies', title: 'Quibs + Replies', List: UserQuibsAndReplies },
  { key: 'likes', title: 'Likes', List: UserLikedQuibs },
  { key: 'starterPacks', title: 'Starter Packs', List: UserStarterPacks },
] as const;

/**
 * `findIndex` gives -1 for undefined or an unknown key, which `Math.max` turns into 0, the first
 * tab. 'likes' gives 2.
 */
const indexOfTab = (tab: ProfileTab | undefined) =>
  Math.max(
    0,
    tabs.findIndex(({ key }) => key === tab),
  );

/** Follows `initialTab` when a link changes it. */
const useActiveTab = (initialTab: ProfileTab | undefined) => {
  const [index, setIndex] = useState(indexOfTab(initialTab));
  const [followedTab, setFollowedTab] = useState(initialTab);
  // Setting state during render makes React render again before it shows anything, so the old tab
  // doesn't flash. `followedTab` has to be updated too, or the condition would stay true and the
  // renders would loop.
  if (initialTab !== followedTab) {
    setFollowedTab(initialTab);
    // When the new value is undefined, the tab the user is on stays.
    if (initialTab) setIndex(indexOfTab(initialTab));
  }
  return [index, setIndex] as const;
};

const useRecordVisit = ({ zun, username }: UserRecord, tab: ProfileTab) => {
  const { updateRecentlyViewedUsers } = useRecentlyViewedUsers();
  // The effect event calls the latest updater without being a dependency, so a visit is recorded
  // when `zun` changes and not when the updater does.
  const recordViewed = useEffectEvent(updateRecentlyViewedUsers);
  useEffect(() => recordViewed({ zun }), [zun]);

  const { trackEvent } = useAnalytics();
  const name = username ?? AmpEventsUsernameFallback;
  useOnFocus(() => trackEvent(getAmpEventNamePerRoute(tab), { 'profile username': name }), `${tab} ${name}`);
};

const Body = ({ user, isCurrentUser, initialTab }: Profile & { initialTab?: ProfileTab }) => {
  const [index, setIndex] = useActiveTab(initialTab);
  const isFocused = useIsFocused();
  useRecordVisit(user, tabs[index]?.key ?? 'quibs');

  const header = <UserProfileHeader user={user} isCurrentUser={isCurrentUser} />;
  const { zun } = user;
  // A list counts as focused only if its tab is selected and the screen has focus, so at most one
  // page gets true.
  const pages = tabs.map(({ title, List }, at) => ({
    name: title,
    content: <List zun={zun} isFocused={isFocused && at === index} />,
  }));
  const { invisible, nerfed } = user.viewerContext ?? {};
  // A missing `viewerContext` leaves both flags undefined and shows the tabs. If both are set, the
  // `invisible` disclaimer wins.
  if (!invisible && !nerfed)
    return (
      <CollapsibleTabs
        header={header}
        tabs={pages}
        index={index}
        onIndexChange={setIndex}
        failureStyle={aboveComposeButton}
      />
    );
  return (
    <ScrollView contentContainerStyle={styles.clearOfButton}>
      {header}
      {invisible ? <UserVisibilityDisclaimer user={user} /> : <NerfedAccountDisclaimer user={user} />}
    </ScrollView>
  );
};

/**
 * The compose button starts with a mention of the user, except on the viewer's own profile or when
 * there is no username to build the text from.
 */
export const UserProfile = ({
  user: fallback,
  isCurrentUser,
  initialTab,
}: Profile & { initialTab?: ProfileTab }) => {
  const { atoms } = useTheme();
  const user = useGloballyCachedUser({ fallback });
  return (
    <EventingProvider on="user-profile">
      <UserLinkHelpersProvider screenUserZun={user.zun}>
        <View style={[atoms.flex1, atoms.borderT]}>
          <Body user={user} isCurrentUser={isCurrentUser} initialTab={initialTab} />
          <ComposeButton
            intent={
              isCurrentUser || !user.username ? undefined : { text: `@${user.username}`, mentions: [user] }
            }
          />
          <FollowsDisabledPrompt />
        </View>
      </UserLinkHelpersProvider>
    </EventingProvider>
  );
};

/**
 * The padding lets the disclaimer scroll clear of the compose button.
 */
const styles = StyleSheet.create({
  clearOfButton: { paddingBottom: 80 },
});
