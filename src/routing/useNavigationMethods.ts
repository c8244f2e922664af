import { useBottomTab } from '@/app/contexts/BottomTab';
import { type NavigationEvent, useNavigationHistory } from '@/app/contexts/NavigationHistory';
import { createMoves, type MoveContext, type Moves, navigationContainer, passMoves } from './moves';
import { createSharedWait } from './sharedWait';

const sharedWait = createSharedWait();

export type NavigationMethods = Moves & {
  /** Several moves that belong together: they pass the shared pause once and then act in order. */
  batch: (run: (moves: Moves) => void) => void;
  /** Moves that follow finished work rather than a press: they wait for the shared pause and are never dropped. */
  afterWork: (run: (moves: Moves) => void) => void;
};

const createNavigationMethods = (context: MoveContext): NavigationMethods => {
  const moves = createMoves(context);
  const press = (run: (moves: Moves) => void) => {
    if (navigationContainer.isReady()) sharedWait.press(() => run(moves));
  };
  return {
    ...passMoves(moves, press),
    batch: press,
    afterWork: run => sharedWait.afterPause(() => run(moves)),
  };
};

// One set of methods for the whole app, as long as its providers live: rows of lists ask for them by the hundred.
const methodsByTrack = new WeakMap<MoveContext['track'], NavigationMethods>();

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
export const useUnmediatedMoves = (
  origin?: Pick<NavigationEvent, 'isFromDeepLink' | 'isFromPushNotification'>,
) => {
  const { trackNavigationEvent } = useNavigationHistory();
  const { focusedBottomTabRef } = useBottomTab();
  return createMoves({ track: event => trackNavigationEvent({ ...event, ...origin }), focusedBottomTabRef });
};

export const useUnmediatedReplace = () => useUnmediatedMoves().replace;
