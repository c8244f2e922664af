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
  /** Runs several actions in order as a single debounced press. */
  batch: (run: (actions: NavigationActions) => void) => void;
  /**
   * For navigation that follows async work rather than a press: waits for the debounce and is never dropped.
   */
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
    afterWork: run => debounce.afterDebounce(() => run(actions)),
  };
};

// One shared set of methods per provider instance, because hundreds of list rows request them.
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

/** Actions that bypass the debounce; the given flags are recorded in the history with each. */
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
