import { useNavigation } from '@react-navigation/native';
import { type RefObject, useEffect, useEffectEvent } from 'react';

type List = { isInFront: () => boolean; scrollToTop: () => void };

const lists = new Set<List>();

/** Scrolls the focused screen's lists to the top. Returns whether there were any. */
export const scrollListsInFront = () => {
  const inFront = [...lists].filter(list => list.isInFront());
  for (const list of inFront) list.scrollToTop();
  return inFront.length > 0;
};

/**
 * Scrolls the list to the top when the selected tab is pressed again while its screen is focused. Each pager
 * page counts as its own screen.
 */
export const useScrollsToTop = (list: RefObject<unknown>, scrollToTop: () => void) => {
  const navigation = useNavigation();
  const scroll = useEffectEvent(scrollToTop);
  useEffect(() => {
    const entry = {
      // A screen that shows something else in the place of its list has nothing to scroll.
      isInFront: () => !!list.current && navigation.isFocused(),
      scrollToTop: () => scroll(),
    };
    lists.add(entry);
    return () => {
      lists.delete(entry);
    };
  }, [list, navigation]);
};
