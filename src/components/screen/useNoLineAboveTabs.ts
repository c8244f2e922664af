import { useIsFocused } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { createStore, useStore } from '@/utilities/store';

/** Not an option of the tab navigator: setting one re-renders every tab while the screen is opening. */
const footBars = createStore({ inFocus: 0 });

const countFootBar = (change: number) => footBars.update({ inFocus: footBars.get().inFocus + change });

/** For a bar at the foot of a screen, whose own border replaces the tab bar's. */
export const useNoLineAboveTabs = () => {
  const isFocused = useIsFocused();
  useLayoutEffect(() => {
    if (!isFocused) return;
    countFootBar(1);
    return () => countFootBar(-1);
  }, [isFocused]);
};

export const useHasLineAboveTabs = () => useStore(footBars).inFocus === 0;
