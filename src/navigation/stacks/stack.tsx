import type { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { RouteName } from '@/routing/routes';
import { getScreen, hasScreen } from '../screens';
import type { ScreenOptionsOf } from '../stackOptions';
import { commonScreenOptions } from './commonScreens';

type StackNavigator = Pick<ReturnType<typeof createNativeStackNavigator>, 'Screen'>;

// Screens read their parameters without asking whether there are any.
const noParameters = {};

/** "NotFound" in place of a screen that brings its own way back: the header's has to do. */
const withWayBack = (options: object) =>
  typeof options === 'function'
    ? options
    : { title: '', ...options, headerShown: true, gestureEnabled: true };

/** The screens of a stack: what the table says of each route, and the component that the app has for it. */
export const screensOf = <Routes,>(Stack: StackNavigator, options: ScreenOptionsOf<Routes>) =>
  (Object.keys(options) as (keyof Routes & RouteName)[]).map(name => (
    <Stack.Screen
      key={name}
      name={name}
      options={hasScreen(name) ? (options[name] as object) : withWayBack(options[name] as object)}
      initialParams={noParameters}
      getComponent={() => getScreen(name)}
    />
  ));

/** The screens that every tab holds after its own. */
export const CommonScreens = (Stack: StackNavigator) => screensOf(Stack, commonScreenOptions);
