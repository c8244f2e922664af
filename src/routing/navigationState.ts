import type { NavigationState, Route } from '@react-navigation/native';
import { commonRoutes, type RouteName, type TabName, tabRoutes } from './routes';

/** What a navigation state and its nested states are read for; a nested one may be only half there. */
type PartOfState = {
  routes: readonly PartOfRoute[];
  index?: number;
  type?: string;
  key?: string;
  stale?: boolean;
};
type PartOfRoute = Pick<Route<string>, 'name'> & { params?: object; state?: PartOfState };

/** The route that hosts the innermost stack on the way to the screen in front. */
export const getActiveStackRoute = (state: PartOfState | undefined): PartOfRoute | undefined => {
  const focused = state?.routes[state.index ?? -1];
  if (!focused?.state) return undefined;
  const inner = getActiveStackRoute(focused.state);
  if (inner) return inner;
  const hostsStack = focused.state.type === 'stack' && focused.state.routes[focused.state.index ?? -1];
  return hostsStack ? focused : undefined;
};

const isDrawn = (state: PartOfState | undefined): state is NavigationState => state?.stale === false;

const childrenOf = (state: PartOfState | undefined, name: string) => {
  const nested = state?.routes.find(route => route.name === name)?.state;
  return isDrawn(nested) ? nested : undefined;
};

/** The stack whose screen is in front. */
export const getFrontStack = (root: NavigationState): NavigationState => {
  const nested = getActiveStackRoute(root)?.state;
  return isDrawn(nested) ? nested : root;
};

export const isSignedInState = (root: NavigationState) => root.routeNames.includes('Drawer');

export const getTabs = (root: NavigationState) => childrenOf(childrenOf(root, 'Drawer'), 'BottomTabs');

export const getStackOfTab = (root: NavigationState, tab: TabName) => childrenOf(getTabs(root), tab);

/** Whether the tab is there; before the tabs are drawn, each of them may be. */
export const isTabShown = (root: NavigationState, tab: TabName) =>
  isSignedInState(root) && getTabs(root)?.routeNames.includes(tab) !== false;

const tabOf = (name: string) =>
  (Object.keys(tabRoutes) as TabName[]).find(tab => Object.hasOwn(tabRoutes[tab], name));

/** Where a route opens: on a stack that is there, in whichever tab is in front, or in the tab that holds it. */
export type Place = { stack: NavigationState } | { tab: TabName | 'focused' };

export const findPlace = (root: NavigationState, name: string): Place | undefined => {
  const stack = [getFrontStack(root), root].find(({ routeNames }) => routeNames.includes(name));
  if (stack) return { stack };
  if (!isSignedInState(root)) return undefined;
  if (Object.hasOwn(commonRoutes, name)) return { tab: 'focused' };
  const tab = tabOf(name);
  return tab && isTabShown(root, tab) ? { tab } : undefined;
};

/** The first screen of a tab, which lies at the bottom of its stack. */
export const firstRouteOf = (tab: TabName) => Object.keys(tabRoutes[tab])[0] as RouteName;

type NamesOfRoutes = { index?: number; routes: { name: string; state?: NamesOfRoutes }[] };

/** Where a person is, without the parameters, which can hold tokens and phone numbers. */
export const namesOfRoutes = ({ index, routes }: PartOfState): NamesOfRoutes => ({
  index,
  routes: routes.map(({ name, state }) => ({ name, state: state && namesOfRoutes(state) })),
});
