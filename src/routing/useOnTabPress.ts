/*
 * Passes tab presses to a screen's listener from whichever tab navigators enclose it, at any
 * depth.
 */
import {
  type NavigationProp,
  type NavigationState,
  type ParamListBase,
  useNavigation,
} from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

type TabPress = { preventDefault: () => void };

export type TabNavigation = NavigationProp<
  ParamListBase,
  string,
  string | undefined,
  NavigationState,
  object,
  { tabPress: { data: undefined; canPreventDefault: true } }
>;

/** Listens for presses on the tabs that hold this screen, while it is focused. */
export const useOnTabPress = (listener: (event: TabPress) => void) => {
  const navigation = useNavigation<TabNavigation>();
  // Reads the latest listener at press time, so a new callback on each render doesn't resubscribe.
  const press = useEffectEvent((event: TabPress) => {
    if (navigation.isFocused()) listener(event);
  });

  useEffect(() => {
    const removals: (() => void)[] = [];
    // Climbs from the nearest navigator to the root, since a tab navigator may lie above stacks
    // that don't emit this event themselves.
    for (let holder = navigation; holder; holder = holder.getParent<TabNavigation>()) {
      if (holder.getState().type === 'tab')
        removals.push(holder.addListener('tabPress', event => press(event)));
    }
    return () => {
      for (const remove of removals) remove();
    };
  }, [navigation]);
};
