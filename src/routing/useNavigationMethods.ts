import { useBottomTab } from '@/state/BottomTab';
import { type NavigationEvent, useNavigationHistory } from '@/state/NavigationHistory';
import {
  createNavigationActions,
  type NavigationActions,
  type NavigationActionsContext,
  navigationContainer,
  wrapNavigationActions,
} from './navigationActions';
import { createNavigationDebounce } from './navigationDebounce';

const debounce = createNavigationDebounce();

export type NavigationMethods = NavigationActions & {
  /** Several moves that belong together: they pass the shared pause once and then act in order. */
  batch: (run: (actions: NavigationActions) => void) => void;
  /** Moves that follow finished work rather than a press: they wait for the shared pause and are never dropped. */
  afterWork: (run: (actions: NavigationActions) => void) => void;
};

const createNavigationMethods = (context: NavigationActionsContext): NavigationMethods => {
  const actions = createNavigationActions(context);
  const press = (run: (actions: NavigationActions) => void) => {
    if (navigationContainer.isReady()) debounce.press(() => run(actions));
  };
  return {
    ...wrapNavigationActions(actions, press),
    batch: press,
    afterWork: run => debounce.afterPause(() => run(actions)),
  };
};

// One set of methods for the whole app, as long as its providers live: rows of lists ask for them by the hundred.
const methodsByTrack = new WeakMap<NavigationActionsContext['track'], NavigationMethods>();

export const useNavigationMethods = (): NavigationMethods => {
  const { trackNavigationEvent: track } = useNavigationHistory();
  const { focusedBottomTabRef } = useBottomTab();
  const methods = methodsByTrack.get(track) ?? createNavigationMethods({ track, focusedBottomTabRef });
  methodsByTrack.set(track, methods);
  return methods;
};

export const usePush = () => useNavigationMethods().push;
export const useNavigate = () => useNavigationMethods().navigate;
export const useReplace = () => useNavigationMethods().replace;
export const usePop = () => useNavigationMethods().pop;
export const usePopToTop = () => useNavigationMethods().popToTop;
export const useGoBack = () => useNavigationMethods().goBack;
export const useNavigateToFeed = () => useNavigationMethods().navigateToFeed;
export const useNavigateToNestedScreen = () => useNavigationMethods().navigateToNestedScreen;
export const usePushOrNavigateInActiveTab = () => useNavigationMethods().pushOrNavigateInActiveTab;

/** Moves that act at once, outside the shared pause; the given flags go into the history with each. */
export const useUnmediatedNavigation = (
  origin?: Pick<NavigationEvent, 'isFromDeepLink' | 'isFromPushNotification'>,
) => {
  const { trackNavigationEvent } = useNavigationHistory();
  const { focusedBottomTabRef } = useBottomTab();
  return createNavigationActions({
    track: event => trackNavigationEvent({ ...event, ...origin }),
    focusedBottomTabRef,
  });
};

export const useUnmediatedReplace = () => useUnmediatedNavigation().replace;
