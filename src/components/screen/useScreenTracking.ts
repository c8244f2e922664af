/*
 * Reports a screen's focus to the navigation history, the drawer and the focused screen state. One
 * effect follows focus alone and closes the sheets when it ends; the other also follows the name,
 * path and params. Changed params therefore update the focused screen without adding a history
 * entry.
 */
import { type ParamListBase, type RouteProp, useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { usePath } from '@/state/AnalyticsProvider';
import { useDrawer } from '@/state/Drawer';
import { useFocusedScreen } from '@/state/FocusedScreen';
import { useNavigationHistory } from '@/state/NavigationHistory';
import { useSplash } from '@/state/Splash';
import { useOnMount } from '@/utilities/hooks';

/** Records the focused screen, and cleans up when it loses focus. */
export const useScreenTracking = (name: string, params: RouteProp<ParamListBase>['params']) => {
  const isFocused = useIsFocused();
  const path = usePath();
  const navigation = useNavigation();
  const { onAppInitialized } = useSplash();
  const { setFocusedScreen } = useFocusedScreen();
  const { trackNavigationEvent } = useNavigationHistory();
  const { setSwipeEnabled } = useDrawer();
  const closeSheets = useCloseSheets();

  useOnMount(onAppInitialized);

  const focus = useEffectEvent(() => {
    trackNavigationEvent({ type: 'screenFocused', name });
    // Swiping opens the drawer only on a navigator's sole route; with more, as after a push, it is
    // turned off.
    setSwipeEnabled(navigation.getState()?.routes.length === 1);
  });
  const blur = useEffectEvent(() => closeSheets());
  useEffect(() => {
    if (!isFocused) return;
    focus();
    // Also runs when the screen unmounts while focused, so its sheets don't outlive it.
    return () => blur();
  }, [isFocused]);

  const record = useEffectEvent(setFocusedScreen);
  // biome-ignore lint/correctness/useExhaustiveDependencies: record again when the path changes
  useEffect(() => {
    if (isFocused) record({ name, params });
  }, [isFocused, name, path, params]);
};
