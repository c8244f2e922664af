/*
 * Registers the app's tabs, some of them depending on the user or on a gate, and draws them with
 * BottomTabBar. Each tab's component is a stack navigator with its own history. The navigator has
 * to be rendered inside a drawer, because its router reads the drawer's state to decide who
 * handles going back. Whenever a tab gains focus, its name is stored through useBottomTab.
 */
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { type DrawerNavigationProp, getDrawerStatusFromState } from '@react-navigation/drawer';
import {
  type NavigationAction,
  type NavigationState,
  type ParamListBase,
  type Router,
  useNavigation,
} from '@react-navigation/native';
import { prefersNoOTAUpdates } from '@/account/CheckForOverTheAirUpdate';
import { useCurrentUser } from '@/account/signedIn';
import { useGlobalGate } from '@/analytics/GlobalGate';
import { useBottomTab } from '@/state/BottomTab';
import {
  ExploreStackNavigator,
  FramesHomeStackNavigator,
  HomeStackNavigator,
  NotificationsStackNavigator,
  PlaintextDirectQuibsStackNavigator,
  TrendingStackNavigator,
  WalletStackNavigator,
} from '../stacks/tabStacks';
import { BottomTabBar } from './BottomTabBar';

const Tab = createBottomTabNavigator();

type Drawer = DrawerNavigationProp<ParamListBase>;

/** Going back closes an open drawer first. The tabs are asked before the drawer, and would open the previous one. */
const leaveOpenDrawer =
  (drawer: Drawer) =>
  <State extends NavigationState, Action extends NavigationAction>(router: Router<State, Action>) => ({
    // Null means that this router doesn't handle the action, so it passes on to the parent, where
    // the drawer closes. Other actions, and going back with the drawer closed, keep the tab
    // router's own behaviour. The router's remaining methods aren't replaced.
    getStateForAction: (...[state, action, options]: Parameters<typeof router.getStateForAction>) =>
      action.type === 'GO_BACK' && getDrawerStatusFromState(drawer.getState()) === 'open'
        ? null
        : router.getStateForAction(state, action, options),
  });

export const BottomTabNavigator = () => {
  const { setFocusedBottomTab } = useBottomTab();
  // This is the navigation object of the nearest navigator above. The type argument is not checked
  // at run time, and reading the drawer status throws if the state isn't a drawer's.
  const drawer = useNavigation<Drawer>();
  const { brimlarkWallet } = useGlobalGate();
  const user = useCurrentUser();
  // Trending and Frames share the second place, and exactly one of them is registered. Without a
  // user it is Frames.
  const showsTrending = !!user && prefersNoOTAUpdates(user);

  // A focus event's target is a route key, which is the name, a hyphen and a random id. Everything
  // from the first hyphen on is cut, so 'HomeTab-x1-y' gives 'HomeTab'. Tab names must therefore
  // not contain a hyphen.
  return (
    <Tab.Navigator
      UNSTABLE_router={leaveOpenDrawer(drawer)}
      tabBar={props => <BottomTabBar {...props} />}
      screenOptions={{ headerShown: false }}
      screenListeners={{ focus: ({ target = '' }) => setFocusedBottomTab(target.replace(/-.*/, '')) }}
    >
      <Tab.Screen name="HomeTab" options={{ title: 'Home' }} component={HomeStackNavigator} />
      {showsTrending ? (
        <Tab.Screen
          name="TrendingTab"
          options={{ title: 'Trending Quibs' }}
          component={TrendingStackNavigator}
        />
      ) : (
        <Tab.Screen name="FramesHomeTab" options={{ title: 'Frames' }} component={FramesHomeStackNavigator} />
      )}
      {brimlarkWallet && (
        <Tab.Screen name="WalletTab" options={{ title: 'Wallet' }} component={WalletStackNavigator} />
      )}
      <Tab.Screen name="ExploreTab" options={{ title: 'Explore' }} component={ExploreStackNavigator} />
      <Tab.Screen
        name="NotificationsTab"
        options={{ title: 'Notifications' }}
        component={NotificationsStackNavigator}
      />
      <Tab.Screen
        name="DirectQuibsTab"
        options={{ title: 'DirectQuibs' }}
        component={PlaintextDirectQuibsStackNavigator}
      />
    </Tab.Navigator>
  );
};
