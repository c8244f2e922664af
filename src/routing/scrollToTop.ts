import { useNavigation } from '@react-navigation/native';
import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { TabNavigation } from './useOnTabPress';

type List = { isOnFocusedScreen: () => boolean; scrollToTop: () => void };

const lists = new Set<List>();

/** Scrolls the focused screen's lists to the top. Returns whether there were any. */
export const scrollFocusedLists = () => {
  const focusedLists = [...lists].filter(list => list.isOnFocusedScreen());
  for (const list of focusedLists) list.scrollToTop();
  return focusedLists.length > 0;
};

/**
 * Scrolls the list to the top when the selected tab is pressed again while its screen is focused. Each pager
 * page counts as its own screen.
 */
export const useScrollsToTop = (list: RefObject<unknown>, scrollToTop: () => void) => {
  const navigation = useNavigation<TabNavigation>();
  const scroll = useEffectEvent(scrollToTop);
  useEffect(() => {
    const entry = {
      // A screen that shows something else in the place of its list has nothing to scroll.
      isOnFocusedScreen: () => !!list.current && navigation.isFocused(),
      scrollToTop: () => scroll(),
    };
    lists.add(entry);
    // Only the pages of a pill pager get this event. It has a target when the page's own pill was pressed.
    const removeListener = navigation.addListener('tabPress', event => {
      if (event.target && entry.isOnFocusedScreen()) scroll();
    });
    return () => {
      removeListener();
      lists.delete(entry);
    };
  }, [list, navigation]);
};
