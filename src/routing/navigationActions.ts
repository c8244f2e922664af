import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationAction,
  type NavigationState,
  type ParamListBase,
  StackActions,
} from '@react-navigation/native';
import { logInDevOnly } from '@/errors/devLog';
import type { NavigationEvent } from '@/state/NavigationHistory';
import {
  findPlace,
  firstRouteOf,
  getActiveStackRoute,
  getFocusedStack,
  getStackOfTab,
  getTabs,
  isSignedInState,
  isTabShown,
} from './navigationState';
import type { RouteName, RouteParameters, TabName } from './routes';

export const navigationContainer = createNavigationContainerRef<ParamListBase>();

/** A key of the screen in front. */
export const currentScreen = () => navigationContainer.getCurrentRoute()?.key;

/** The arguments after the route name; params can be omitted if all are optional. */
type ParametersFor<Name extends RouteName> =
  Record<string, never> extends RouteParameters[Name]
    ? [params?: RouteParameters[Name]]
    : [params: RouteParameters[Name]];

type Open = <Name extends RouteName>(name: Name, ...params: ParametersFor<Name>) => void;

export type NavigationActions = {
  /** Pushes a screen onto the focused stack. */
  push: Open;
  /** Goes back to the route if it is already in the stack, and updates its params. */
  navigate: Open;
  replace: Open;
  pushOrNavigateInActiveTab: Open;
  navigateToNestedScreen: <Name extends RouteName>(
    tab: TabName,
    screen: Name,
    ...params: ParametersFor<Name>
  ) => void;
  navigateToFeed: (feedKey: string) => void;
  pop: (count?: number) => void;
  popToTop: () => void;
  goBack: () => void;
};

export type NavigationActionsContext = {
  track: (event: NavigationEvent) => void;
  focusedBottomTabRef: { readonly current: string };
};

const getRoot = () => navigationContainer.getRootState() as NavigationState;

/** Whether a route can be opened from the current navigation state. */
export const isRouteAvailable = (name: string) =>
  navigationContainer.isReady() && findPlace(getRoot(), name) !== undefined;

export const arePromptsAvailable = () => navigationContainer.isReady() && isSignedInState(getRoot());

/** Wraps each action so that it is passed to `perform` instead of running immediately. */
export const wrapNavigationActions = (actions: NavigationActions, perform: (act: () => void) => void) =>
  Object.fromEntries(
    Object.entries(actions).map(([name, action]: [string, (...parameters: never[]) => void]) => [
      name,
      (...parameters: never[]) => perform(() => action(...parameters)),
    ]),
  ) as NavigationActions;

const whenReady = (act: () => void) => {
  if (navigationContainer.isReady()) act();
};

const dispatchTo = (state: NavigationState, action: NavigationAction) =>
  navigationContainer.dispatch({ ...action, target: state.key });

/** Switches to a tab and opens a screen in it, closing any screens that cover the tabs. */
const openInTab = (tab: TabName, type: 'push' | 'navigate', name: RouteName, params: object) => {
  const root = getRoot();
  const tabs = getTabs(root);
  const stack = getStackOfTab(root, tab);
  if (stack && type === 'push') {
    dispatchTo(root, StackActions.popTo('Drawer'));
    dispatchTo(stack, StackActions.push(name, params));
  } else if (stack) {
    dispatchTo(stack, CommonActions.navigate(name, params, { pop: true }));
  } else {
    // The stack isn't mounted yet, so pass the screen as nested params.
    const nested = { screen: name, params, initial: name === firstRouteOf(tab), pop: true };
    if (tabs) dispatchTo(tabs, CommonActions.navigate(tab, nested));
    else
      dispatchTo(
        root,
        StackActions.popTo('Drawer', { screen: 'BottomTabs', params: { screen: tab, params: nested } }),
      );
  }
};

/** Actions that run immediately, each on the state left by the previous one. */
export const createNavigationActions = ({
  track,
  focusedBottomTabRef,
}: NavigationActionsContext): NavigationActions => {
  // Sign-up and recovery params contain tokens and phone numbers, so keep them out of the history.
  const record = (event: NavigationEvent) =>
    track(isSignedInState(getRoot()) ? event : { ...event, params: undefined });

  const skip = (name: string) => logInDevOnly(`Nothing in reach holds the route ${name}`);

  const getFocusedTab = () => {
    const tab = focusedBottomTabRef.current as TabName | '';
    return tab && isTabShown(getRoot(), tab) ? tab : 'HomeTab';
  };

  const open = (type: 'push' | 'navigate', name: RouteName, params: object) => {
    const place = findPlace(getRoot(), name);
    if (!place) return skip(name);
    record({ type, name, params });
    if ('stack' in place) {
      const action =
        type === 'push'
          ? StackActions.push(name, params)
          : CommonActions.navigate(name, params, { pop: true });
      dispatchTo(place.stack, action);
    } else if (place.tab === 'focused') openInTab(getFocusedTab(), type, name, params);
    else openInTab(place.tab, 'navigate', name, params);
  };

  const openNested = (tab: TabName, screen: RouteName, params: object) => {
    if (!isTabShown(getRoot(), tab)) return skip(tab);
    record({ type: 'navigateToNestedScreen', tab, screen, params });
    openInTab(tab, 'navigate', screen, params);
  };

  const leave = (type: 'pop' | 'popToTop' | 'goBack', action: NavigationAction) => {
    const front = getFocusedStack(getRoot());
    if (front.index === 0) return;
    record({ type });
    dispatchTo(front, action);
  };

  const actions: NavigationActions = {
    push: (name, ...[params]) => open('push', name, params ?? {}),
    navigate: (name, ...[params]) => open('navigate', name, params ?? {}),
    replace: (name, ...[params]) => {
      const front = getFocusedStack(getRoot());
      if (!front.routeNames.includes(name)) return skip(name);
      record({ type: 'replace', name, params: params ?? {} });
      dispatchTo(front, StackActions.replace(name, params ?? {}));
    },
    pushOrNavigateInActiveTab: (name, ...[params]) => {
      const root = getRoot();
      const host = getActiveStackRoute(root);
      if (!host) return openNested(getFocusedTab(), name, params ?? {});
      const stack = getFocusedStack(root);
      if (!stack.routeNames.includes(name)) return open('push', name, params ?? {});
      record({ type: 'pushToNestedStack', screen: name, stack: host.name, params: params ?? {} });
      dispatchTo(stack, StackActions.push(name, params ?? {}));
    },
    navigateToNestedScreen: (tab, screen, ...[params]) => openNested(tab, screen, params ?? {}),
    navigateToFeed: feedKey => open('navigate', 'Channel', { channelKey: feedKey }),
    pop: (count = 1) => leave('pop', StackActions.pop(count)),
    popToTop: () => leave('popToTop', StackActions.popToTop()),
    goBack: () => leave('goBack', CommonActions.goBack()),
  };
  return wrapNavigationActions(actions, whenReady);
};
