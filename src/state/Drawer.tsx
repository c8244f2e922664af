/*
 * Keeps the swipe setting in two places: React state for components that read it, and the options
 * of the drawer's navigation object. That object arrives through setNavigation and lives in a
 * closure, so registering it causes no re-render.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

type DrawerNavigation = { setOptions: (options: { swipeEnabled: boolean }) => void };

const swipeEdgeWidth = 32;

const createDrawerHandle = () => {
  // Takes the calls made before a drawer has registered.
  let navigation: DrawerNavigation = { setOptions: () => {} };
  return {
    setNavigation: (handle: DrawerNavigation) => {
      navigation = handle;
    },
    // Looks up navigation at each call; passing on navigation.setOptions itself would stay bound
    // to the first object.
    setOptions: (options: { swipeEnabled: boolean }) => navigation.setOptions(options),
  };
};

const useDrawerState = () => {
  const [swipeEnabled, setStoredSwipeEnabled] = useState(true);
  // The initializer runs once, so every render shares the same handle.
  const [handle] = useState(createDrawerHandle);
  return {
    swipeEnabled,
    setSwipeEnabled: (isEnabled: boolean) => {
      setStoredSwipeEnabled(isEnabled);
      handle.setOptions({ swipeEnabled: isEnabled });
    },
    setNavigation: handle.setNavigation,
    swipeEdgeWidth,
  };
};

/**
 * Whether a swipe opens the drawer. The drawer registers its navigation object, and screens toggle the
 * setting.
 */
export const [DrawerProvider, useDrawer] = createStateContext(useDrawerState, {
  swipeEnabled: true,
  setSwipeEnabled: () => {},
  setNavigation: () => {},
  swipeEdgeWidth,
});
