import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { hairlineBorderWidth } from '@/components/theme/sizes';

/** For a bar at the foot of a screen, whose own border replaces the tab bar's. */
export const useNoLineAboveTabs = () => {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  useLayoutEffect(() => {
    if (!isFocused) return;
    const tabs = navigation.getParent();
    tabs?.setOptions({ tabBarStyle: { borderTopWidth: 0 } });
    return () => tabs?.setOptions({ tabBarStyle: { borderTopWidth: hairlineBorderWidth } });
  }, [navigation, isFocused]);
};
