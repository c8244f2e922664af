/*
 * Opens the drawer around a screen from any component inside it. The provider hands down the
 * screen's navigation object, and the returned function climbs from there to the nearest drawer
 * when it is called.
 */
import { DrawerActions, type NavigationProp, type ParamListBase } from '@react-navigation/native';
import { createContext, use } from 'react';
import { useNavigationHistory } from '@/state/NavigationHistory';

type ScreenNavigation = Pick<NavigationProp<ParamListBase>, 'dispatch' | 'getState' | 'getParent'>;

const DrawerOpener = createContext<ScreenNavigation | undefined>(undefined);

/** Provides the enclosed screen's navigation object, which `useOpenDrawer` uses to find the drawer. */
export const DrawerOpenerProvider = DrawerOpener.Provider;

export const useOpenDrawer = () => {
  const screenNavigation = use(DrawerOpener);
  const { trackNavigationEvent } = useNavigationHistory();
  return () => {
    let navigation = screenNavigation;
    while (navigation && navigation.getState()?.type !== 'drawer') navigation = navigation.getParent();
    // Without a provider or a drawer above, nothing is tracked or opened.
    if (!navigation) return;
    trackNavigationEvent({ type: 'openDrawer' });
    // The target directs the action at the drawer that was found.
    navigation.dispatch({ ...DrawerActions.openDrawer(), target: navigation.getState().key });
  };
};
