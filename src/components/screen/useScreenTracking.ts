import { type ParamListBase, type RouteProp, useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useBottomSheetModal } from '@/components/sheets/useBottomSheetModal';
import { usePath } from '@/state/AnalyticsProvider';
import { useDrawer } from '@/state/Drawer';
import { useFocusedScreen } from '@/state/FocusedScreen';
import { useNavigationHistory } from '@/state/NavigationHistory';
import { useSplash } from '@/state/Splash';
import { useOnMount } from '@/utilities/hooks';

/** Tells the app which screen is in front, and tidies up when it no longer is. */
export const useScreenTracking = (name: string, params: RouteProp<ParamListBase>['params']) => {
  const isFocused = useIsFocused();
  const path = usePath();
  const navigation = useNavigation();
  const { onAppInitialized } = useSplash();
  const { setFocusedScreen } = useFocusedScreen();
  const { trackNavigationEvent } = useNavigationHistory();
  const { setSwipeEnabled } = useDrawer();
  const { dismissAll } = useBottomSheetModal();

  useOnMount(onAppInitialized);

  const focus = useEffectEvent(() => {
    trackNavigationEvent({ type: 'screenFocused', name });
    setSwipeEnabled(navigation.getState()?.routes.length === 1);
  });
  const blur = useEffectEvent(() => dismissAll());
  useEffect(() => {
    if (!isFocused) return;
    focus();
    return () => blur();
  }, [isFocused]);

  const record = useEffectEvent(setFocusedScreen);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another path is another place, too
  useEffect(() => {
    if (isFocused) record({ name, params });
  }, [isFocused, name, path, params]);

  return isFocused;
};
