import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

export type FocusedScreen = { name: string; params?: object };

const useFocusedScreenState = () => {
  const [focusedScreen, setFocusedScreen] = useState<FocusedScreen>();
  return { focusedScreen, setFocusedScreen };
};

/** The screen that was focused last; it stays recorded until another one is. */
export const [FocusedScreenProvider, useFocusedScreen] = createStateContext<{
  focusedScreen?: FocusedScreen;
  setFocusedScreen: (screen: FocusedScreen) => void;
}>(useFocusedScreenState, { setFocusedScreen: () => {} });
