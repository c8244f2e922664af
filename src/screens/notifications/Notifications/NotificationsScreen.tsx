/*
 * Builds the notifications screen: a top bar above a pager with one pill and one page for each tab
 * in the user's app context. A page mounts its list once it is enabled, within its own error
 * boundary and Suspense, so a tab that fails or loads leaves the others usable. The first tab is
 * the one linked to the unseen state, a flag that its pill and its page both receive. Without
 * tabs, a component that loads the context record takes the place of the content.
 */
import { useIsFocused } from '@react-navigation/native';
import { Suspense } from 'react';
import { StyleSheet, View } from 'react-native';
import { EventingProvider } from '@/analytics/EventingProvider';
import { useUserAppContextRecord } from '@/api/app/userAppContext';
import type { NotificationTab } from '@/api/records/UserAppContextRecord';
import { Press } from '@/components/buttons/Press';
import { ScreenTitle } from '@/components/feed/ScreenTitle';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { topBarHeight, useTopBar } from '@/components/screen/useTopBar';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { type TabProps as PillProps, PillTab } from '@/components/tabs/PillTab';
import { TabViewInner } from '@/components/tabs/TabView';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { usePushNotificationsTokensChangedListeners } from '@/state/PushNotificationPermission';
import { useUserAppContext } from '@/state/UserAppContext';
import { useWasEverTrue } from '@/utilities/hooks';
import { NotificationActionsProvider } from '../rows/NotificationActions';
import { NotificationsList } from './NotificationsList';
import { type TabProps, useHasUnseen } from './useTabVisit';

const NotificationsTopBar = () => {
  const push = usePush();
  return useTopBar({
    title: <ScreenTitle title="Notifications" />,
    rightIcon: (
      <Press
        accessibilityLabel="Notification settings"
        hitSlop={hitSlop}
        onPress={() => push('NotificationSettings')}
      >
        <Octicons name="gear" size={18} />
      </Press>
    ),
  }).topBar;
};

/**
 * Added to the top bar's height so that the spinner allows for both bars. The number is fixed and
 * doesn't follow the pills' padding in the styles below.
 */
const pillsHeight = 53;

/** The first tab loads at once, the others when they are first shown. */
const NotificationsTab = (props: TabProps) => {
  // The focus hooks stand left of the || so that they run on each render; behind the flag they
  // would be skipped for the first tab. Once a tab has been focused it stays enabled, so its list
  // isn't unmounted when the user moves to another tab.
  const isEnabled = useWasEverTrue(useIsFocused()) || props.isLinkedToUnseen;
  // The same spinner serves the page that isn't enabled yet and the Suspense fallback, so the
  // change from one to the other doesn't show.
  const spinner = <FullScreenLoadingIndicator headerHeight={topBarHeight + pillsHeight} />;
  if (!isEnabled) return spinner;
  return (
    <EventingProvider on={`notifications-${props.tab}`}>
      <RetryableErrorBoundary>
        <Suspense fallback={spinner}>
          <NotificationsList {...props} />
        </Suspense>
      </RetryableErrorBoundary>
    </EventingProvider>
  );
};

/**
 * A component of its own, so the hook for the unseen state is called once per pill and not in a
 * loop over the tabs.
 */
const NotificationsPill = ({ tab, isLinkedToUnseen, ...pill }: TabProps & PillProps & { name: string }) => (
  <PillTab {...pill} redDot={useHasUnseen({ tab, isLinkedToUnseen })} />
);

/**
 * Fixes the values of one tab and returns a component for the pager, which supplies the remaining
 * props. Those are spread last and win if a name occurs in both.
 */
const pillFor = (tab: TabProps & { name: string }) => (pill: PillProps) => (
  <NotificationsPill {...tab} {...pill} />
);

/**
 * The key equals the name of the tab's screen below, which ties pill and page together. Both sides
 * also derive isLinkedToUnseen from index 0; if only one were changed, the red dot and the page
 * would follow different tabs.
 */
const pagerItemOf = ({ id, name }: NotificationTab, index: number) => ({
  key: id,
  Tab: pillFor({ name, tab: id, isLinkedToUnseen: index === 0 }),
});

const NotificationContentTabbedItems = ({ tabs }: { tabs: readonly NotificationTab[] }) => {
  const { atoms } = useTheme();
  return (
    <TabViewInner.Navigator
      items={tabs.map(pagerItemOf)}
      tabBarWrapperStyle={atoms.borderB}
      tabBarStyle={styles.pills}
    >
      {tabs.map(({ id }, index) => (
        <TabViewInner.Screen key={id} name={id}>
          {() => <NotificationsTab tab={id} isLinkedToUnseen={index === 0} />}
        </TabViewInner.Screen>
      ))}
    </TabViewInner.Navigator>
  );
};

/** Suspends until the tabs are there; if they can't be loaded, the screen offers a retry instead of staying empty. */
const MissingTabs = () => {
  // Called for its loading and not for its result. Once the context has tabs, the parent renders
  // them in place of this component.
  useUserAppContextRecord();
  return null;
};

const NotificationsScreenContent = () => {
  usePushNotificationsTokensChangedListeners();
  const { notificationTabs } = useUserAppContext();
  // Covers an undefined list as well as an empty one.
  if (!notificationTabs?.length) return <MissingTabs />;
  // One provider spans the whole pager, so the rows of the different tabs share the same actions
  // context.
  return (
    <NotificationActionsProvider>
      <NotificationsTopBar />
      <View style={styles.pages}>
        <NotificationContentTabbedItems tabs={notificationTabs} />
      </View>
    </NotificationActionsProvider>
  );
};

export const NotificationsScreen = buildScreen(
  { name: 'Notifications', insetTop: true },
  NotificationsScreenContent,
);

/**
 * The top margin leaves the strip above the pages to the top bar, which would otherwise cover the
 * pills.
 */
const styles = StyleSheet.create({
  pages: { flex: 1, marginTop: topBarHeight },
  pills: { paddingTop: sizes.s2, paddingBottom: sizes.s3, paddingLeft: sizes.s4, paddingRight: sizes.s1 },
});
