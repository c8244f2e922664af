import {
  type NavigationProp,
  type NavigationState,
  type ParamListBase,
  useIsFocused,
  useNavigation,
} from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';

const secondPressWithin = 3000;

type TabPress = { preventDefault: () => void };
type TabNavigation = NavigationProp<
  ParamListBase,
  string,
  string | undefined,
  NavigationState,
  object,
  { tabPress: { data: undefined; canPreventDefault: true } }
>;

/**
 * Handles presses on the focused home tab: the first scrolls the feed to the top, and quick repeats go to the
 * first page.
 */
export const useHomeTabPress = (showFirstPage: () => void) => {
  const isFocused = useIsFocused();
  const navigation = useNavigation<TabNavigation>();
  const firstPressAt = useRef(Number.NEGATIVE_INFINITY);

  const press = useEffectEvent((event: TabPress) => {
    const now = Date.now();
    if (now - firstPressAt.current > secondPressWithin) {
      firstPressAt.current = now;
      return;
    }
    event.preventDefault();
    showFirstPage();
  });

  useEffect(() => {
    if (!isFocused) return;
    const removals: (() => void)[] = [];
    for (
      let parent = navigation.getParent<TabNavigation>();
      parent;
      parent = parent.getParent<TabNavigation>()
    ) {
      if (parent.getState().type === 'tab')
        removals.push(parent.addListener('tabPress', event => press(event)));
    }
    return () => {
      for (const remove of removals) remove();
    };
  }, [isFocused, navigation]);
};
