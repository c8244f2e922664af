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
 * While mounted, the list scrolls to its top when the selected tab is pressed again and its screen is in front. The
 * pages of a pager are screens of their own.
 */
export const useScrollsToTop = (list: RefObject<{ scrollToTop: () => void } | null>) => {
  const navigation = useNavigation();
  const scrollToTop = useEffectEvent(() => list.current?.scrollToTop());
  useEffect(() => {
    const entry = { isInFront: () => navigation.isFocused(), scrollToTop: () => scrollToTop() };
    lists.add(entry);
    return () => {
      lists.delete(entry);
    };
  }, [navigation]);
};
