import type { ComponentType } from 'react';
import { NotFoundScreen } from '@/screens/NotFound/NotFoundScreen';
import type { RouteName } from './routes';

type Screen = ComponentType<never>;

/**
 * The screen of each route, taken from its file when it is first shown. A route without a screen shows "NotFound".
 * To add one, import it and name it here.
 */
const screens: { [Name in RouteName]?: () => Screen } = {
  NotFound: () => NotFoundScreen,
};

export const getScreen = (name: RouteName): Screen => (screens[name] ?? (() => NotFoundScreen))();
