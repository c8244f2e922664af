/*
 * Gives each tab a native stack navigator, built from a table of screen options. When the module
 * loads, each table becomes a list of screen elements, and the exported components only pass their
 * list to TabStack. That adds the common screens and the default options at render time. The order
 * of a table matters: with no initial route named, a stack starts with its first screen, so the
 * tab's root has to be the first key.
 */
import {
  createNativeStackNavigator,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import { HeaderCancelText } from '@/components/screen/HeaderLeftText';
import type { TabName, tabRoutes } from '@/routing/routes';
import { modal, type ScreenOptionsOf, useDefaultStackScreenOptions, withoutHeader } from '../stackOptions';
import { slideScreens } from './slideScreens';
import { CommonScreens, screensOf } from './stack';

/**
 * All tabs can share this object, because each rendered Navigator keeps a state of its own.
 */
const Stack = createNativeStackNavigator();
const commonScreens = CommonScreens(Stack);

/** A tab's stack: its own screens, starting with its root, and the common ones. */
const TabStack = ({
  ownScreens,
  ...changes
}: { ownScreens: ReturnType<typeof screensOf> } & NativeStackNavigationOptions) => {
  // A tab's own changes are spread after these defaults and so win over them. Options in a
  // screen's table win over both.
  const defaults = useDefaultStackScreenOptions();
  // The tab's own list comes first so that its root is the initial route. A name may not be in
  // both lists, as a navigator rejects two screens with the same name.
  return (
    <Stack.Navigator layout={slideScreens} screenOptions={{ ...defaults, ...changes }}>
      {[ownScreens, commonScreens]}
    </Stack.Navigator>
  );
};

/**
 * The tab's name is only a type argument: it ties the table to that tab's routes at compile time
 * and has no effect at run time.
 */
const screensOfTab = <Tab extends TabName>(options: ScreenOptionsOf<(typeof tabRoutes)[Tab]>) =>
  screensOf(Stack, options);

const homeScreens = screensOfTab<'HomeTab'>({ Feed: withoutHeader });
export const HomeStackNavigator = () => <TabStack ownScreens={homeScreens} />;

const framesHomeScreens = screensOfTab<'FramesHomeTab'>({
  FramesHome: withoutHeader,
  FramesHomeSettings: { title: 'Manage' },
});
export const FramesHomeStackNavigator = () => <TabStack ownScreens={framesHomeScreens} />;

const trendingScreens = screensOfTab<'TrendingTab'>({ TrendingFeed: withoutHeader });
export const TrendingStackNavigator = () => <TabStack ownScreens={trendingScreens} />;

/**
 * Where both presets set the same option, the one spread last wins.
 */
const walletScreens = screensOfTab<'WalletTab'>({
  Wallet: withoutHeader,
  WalletSend: { ...modal, ...withoutHeader },
  WalletNfts: { ...modal, ...withoutHeader },
  WalletNftDetails: { ...modal, ...withoutHeader },
});
export const WalletStackNavigator = () => <TabStack ownScreens={walletScreens} />;

const exploreScreens = screensOfTab<'ExploreTab'>({ Explore: withoutHeader });
export const ExploreStackNavigator = () => <TabStack ownScreens={exploreScreens} />;

const notificationsScreens = screensOfTab<'NotificationsTab'>({
  Notifications: withoutHeader,
  NotificationsInGroup: { title: '' },
  NotificationActorsInGroup: { title: '' },
});
export const NotificationsStackNavigator = () => <TabStack ownScreens={notificationsScreens} />;

// Set here rather than by the screen, so that a modal can be closed while it loads.
const withCancel = { headerLeft: () => <HeaderCancelText /> };

const directQuibScreens = screensOfTab<'DirectQuibsTab'>({
  PlaintextDirectQuibs: withoutHeader,
  DirectQuibsSearch: withoutHeader,
  DirectQuibsArchived: { title: 'Archived' },
  DirectQuibsRequests: { title: 'Requests' },
  PlaintextDirectQuibsCreateConversation: { title: 'New Direct Quib' },
  PlaintextDirectQuibsCreateConversationAddMembers: {
    title: 'Add to group',
    presentation: 'modal',
    ...withCancel,
  },
  DirectQuibsGroupEdit: { title: 'Edit details' },
  DirectQuibsGroupInviteLink: { title: 'Invite link' },
  DirectQuibsGroupInvite: { title: 'Invite to group', presentation: 'fullScreenModal', ...withCancel },
  PlaintextDirectQuibsConversation: withoutHeader,
  DirectQuibsConversationDetailsScreen: { title: 'Details', gestureEnabled: true },
  DirectQuibsIntent: withoutHeader,
});

export const PlaintextDirectQuibsStackNavigator = () => (
  // Swiping a message replies to it, which would conflict with the full-screen back gesture.
  <TabStack ownScreens={directQuibScreens} fullScreenGestureEnabled={false} />
);
