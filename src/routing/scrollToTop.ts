import { useNavigation } from '@react-navigation/native';
import { type RefObject, useEffect, useEffectEvent } from 'react';

type List = { isInFront: () => boolean; scrollToTop: () => void };

const lists = new Set<List>();

/** Scrolls each list of the screen in front to its top. Says whether there is one. */
export const scrollListsInFront = () => {
  const inFront = [...lists].filter(list => list.isInFront());
  for (const list of inFront) list.scrollToTop();
  return inFront.length > 0;
};

/**
 * Scrolls the list to its top when the selected tab is pressed again while its screen is in front. The pages of a pager
 * are screens of their own.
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
