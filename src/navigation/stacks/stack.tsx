import type { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ScreenName } from '@/components/screen/buildScreen';
import { getScreen } from '../getScreen';
import type { ScreenOptionsOf } from '../stackOptions';
import { commonScreenOptions } from './commonScreens';

type StackNavigator = Pick<ReturnType<typeof createNativeStackNavigator>, 'Screen'>;

// Screens read their params without checking for undefined.
const noParameters = {};

/** Builds a stack's screens from each route's options and component. */
export const screensOf = <Routes,>(Stack: StackNavigator, options: ScreenOptionsOf<Routes>) =>
  (Object.keys(options) as (keyof Routes & ScreenName)[]).map(name => (
    <Stack.Screen
      key={name}
      name={name}
      options={options[name] as object}
      initialParams={noParameters}
      getComponent={() => getScreen(name)}
    />
  ));

/** The screens that every tab registers after its own. */
export const CommonScreens = (Stack: StackNavigator) => screensOf(Stack, commonScreenOptions);
