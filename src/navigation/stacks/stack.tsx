import type { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { RouteName } from '@/routing/routes';
import { getScreen, hasScreen } from '../screens';
import type { ScreenOptionsOf } from '../stackOptions';
import { commonScreenOptions } from './commonScreens';

type StackNavigator = Pick<ReturnType<typeof createNativeStackNavigator>, 'Screen'>;

// Screens read their params without checking for undefined.
const noParameters = {};

/** When "NotFound" replaces a screen that has its own back button, show the header's instead. */
const withBackButton = (options: object) =>
  typeof options === 'function'
    ? options
    : { title: '', ...options, headerShown: true, gestureEnabled: true };

/** Builds a stack's screens from each route's options and component. */
export const screensOf = <Routes,>(Stack: StackNavigator, options: ScreenOptionsOf<Routes>) =>
  (Object.keys(options) as (keyof Routes & RouteName)[]).map(name => (
    <Stack.Screen
      key={name}
      name={name}
      options={hasScreen(name) ? (options[name] as object) : withBackButton(options[name] as object)}
      initialParams={noParameters}
      getComponent={() => getScreen(name)}
    />
  ));

/** The screens that every tab registers after its own. */
export const CommonScreens = (Stack: StackNavigator) => screensOf(Stack, commonScreenOptions);
