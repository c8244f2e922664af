/*
 * Shows the signed-out screens as a nested stack without animations or swipe gestures, and swaps
 * them for the recovery screens while a recovery is in progress.
 */
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useRecoveryStore } from '@/account/RecoveryStore';
import { useDefaultStackScreenOptions } from '../stackOptions';
import { slideScreens } from './slideScreens';
import { screensOf } from './stack';
import { recoveryScreenOptions, unauthedScreenOptions } from './unauthedScreens';

const Stack = createNativeStackNavigator();
const unauthedScreens = screensOf(Stack, unauthedScreenOptions);
const recoveryScreens = screensOf(Stack, recoveryScreenOptions);

/** The signed-out screens. During an account recovery, only the recovery screens are registered. */
export const UnauthedStackNavigator = () => {
  const defaults = useDefaultStackScreenOptions();
  // Also used as the navigator's key: a change mounts a new navigator, which drops the old screens
  // and starts at the first of the other set.
  const { recoveryInProgress } = useRecoveryStore();
  return (
    <Stack.Navigator
      key={String(recoveryInProgress)}
      layout={slideScreens}
      screenOptions={{
        ...defaults,
        animation: 'none',
        gestureEnabled: false,
        fullScreenGestureEnabled: false,
      }}
    >
      {recoveryInProgress ? recoveryScreens : unauthedScreens}
    </Stack.Navigator>
  );
};
