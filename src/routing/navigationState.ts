import type { NavigationState, Route } from '@react-navigation/native';
import { commonRoutes, type RouteName, type TabName, tabRoutes } from './routes';

/** The parts of a navigation state that are read here; nested states may be partial. */
type PartialState = {
  routes: readonly PartialRoute[];
  index?: number;
  type?: string;
  key?: string;
  stale?: boolean;
};
type PartialRoute = Pick<Route<string>, 'name'> & { params?: object; state?: PartialState };

/** The route that hosts the innermost stack above the focused screen. */
export const getActiveStackRoute = (state: PartialState | undefined): PartialRoute | undefined => {
  const focused = state?.routes[state.index ?? -1];
  if (!focused?.state) return undefined;
  const inner = getActiveStackRoute(focused.state);
  if (inner) return inner;
  const hostsStack = focused.state.type === 'stack' && focused.state.routes[focused.state.index ?? -1];
  return hostsStack ? focused : undefined;
};

const isMounted = (state: PartialState | undefined): state is NavigationState => state?.stale === false;

const childrenOf = (state: PartialState | undefined, name: string) => {
  const nested = state?.routes.find(route => route.name === name)?.state;
  return isMounted(nested) ? nested : undefined;
};

/** The stack that contains the focused screen. */
export const getFocusedStack = (root: NavigationState): NavigationState => {
  const nested = getActiveStackRoute(root)?.state;
  return isMounted(nested) ? nested : root;
};

export const isSignedInState = (root: NavigationState) => root.routeNames.includes('Drawer');

export const getTabs = (root: NavigationState) => childrenOf(childrenOf(root, 'Drawer'), 'BottomTabs');

export const getStackOfTab = (root: NavigationState, tab: TabName) => childrenOf(getTabs(root), tab);

/** Whether the tab exists; assumed true before the tabs are mounted. */
export const isTabShown = (root: NavigationState, tab: TabName) =>
  isSignedInState(root) && getTabs(root)?.routeNames.includes(tab) !== false;

const tabOf = (name: string) =>
  (Object.keys(tabRoutes) as TabName[]).find(tab => Object.hasOwn(tabRoutes[tab], name));

/** Where a route opens: in a mounted stack, in the focused tab, or in the tab that owns it. */
export type Place = { stack: NavigationState } | { tab: TabName | 'focused' };

export const findPlace = (root: NavigationState, name: string): Place | undefined => {
  const stack = [getFocusedStack(root), root].find(({ routeNames }) => routeNames.includes(name));
  if (stack) return { stack };
  if (!isSignedInState(root)) return undefined;
  if (Object.hasOwn(commonRoutes, name)) return { tab: 'focused' };
  const tab = tabOf(name);
  return tab && isTabShown(root, tab) ? { tab } : undefined;
};

/** The root screen of a tab's stack. */
export const firstRouteOf = (tab: TabName) => Object.keys(tabRoutes[tab])[0] as RouteName;

type NamesOfRoutes = { index?: number; routes: { name: string; state?: NamesOfRoutes }[] };

/** The navigation state without params, which can contain tokens and phone numbers. */
export const namesOfRoutes = ({ index, routes }: PartialState): NamesOfRoutes => ({
  index,
  routes: routes.map(({ name, state }) => ({ name, state: state && namesOfRoutes(state) })),
});
