/*
 * Shares the fixed height of the bottom tab bar and the name of the focused tab. The name lives in
 * a mutable ref, so changing it renders nothing again; read it when needed.
 */
import { useState } from 'react';
import { logErrorInDevOnly } from '@/errors/devLog';
import { createStateContext } from '@/utilities/createStateContext';

export const bottomTabBarHeight = 79;

const createFocusedBottomTab = () => {
  const focusedBottomTabRef = { current: '' };
  return {
    focusedBottomTabRef,
    setFocusedBottomTab: (name: string) => {
      focusedBottomTabRef.current = name;
    },
  };
};

const useBottomTabState = () => {
  // The initializer runs once, so the ref and its setter stay the same across renders.
  const [focusedBottomTab] = useState(createFocusedBottomTab);
  return {
    ...focusedBottomTab,
    bottomTabBarHeight,
    setBottomTabBarHeight: () =>
      logErrorInDevOnly(
        'The bottom tab bar has a fixed height. Please report this call of setBottomTabBarHeight.',
      ),
  };
};

export const [BottomTabProvider, useBottomTab] = createStateContext(useBottomTabState, {
  bottomTabBarHeight,
  setBottomTabBarHeight: () => {},
  focusedBottomTabRef: { current: '' },
  setFocusedBottomTab: () => {},
});
