import type { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { RouteName } from '@/routing/routes';
import { getScreen } from '../screens';
import type { ScreenOptionsOf } from '../stackOptions';
import { commonScreenOptions } from './commonScreens';

type StackNavigator = Pick<ReturnType<typeof createNativeStackNavigator>, 'Screen'>;

// Screens read their parameters without asking whether there are any.
const noParameters = {};

/** The screens of a stack: what the table says of each route, and the component that the app has for it. */
export const screensOf = <Routes,>(Stack: StackNavigator, options: ScreenOptionsOf<Routes>) =>
  (Object.keys(options) as (keyof Routes & RouteName)[]).map(name => (
    <Stack.Screen
      key={name}
      name={name}
      options={options[name] as object}
      initialParams={noParameters}
      getComponent={() => getScreen(name)}
    />
  ));

/** The screens that every tab holds after its own. */
export const CommonScreens = (Stack: StackNavigator) => screensOf(Stack, commonScreenOptions);
