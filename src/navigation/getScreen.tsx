import type { FunctionComponent } from 'react';
import type { ScreenName } from '@/components/screen/buildScreen';
import { screens } from './screens';

export const getScreen = (name: ScreenName): FunctionComponent<never> => screens[name]();

/** A phone has every screen in its bundle. */
export const preloadScreens = async () => {};
