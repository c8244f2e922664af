import { useNavigation } from '@react-navigation/native';
import type { NavigationActions } from './navigationActions';
import { useNavigationMethods } from './useNavigationMethods';

/**
 * Like `afterWork`, but does nothing if the user has left the screen meanwhile: going back would then close another
 * one. Resolves to whether it navigated.
 */
export const useNavigateAfterWork = () => {
  const navigation = useNavigation();
  const { afterWork } = useNavigationMethods();
  return (navigate: (actions: NavigationActions) => void) =>
    new Promise<boolean>(resolve =>
      afterWork(actions => {
        const isFocused = navigation.isFocused();
        if (isFocused) navigate(actions);
        resolve(isFocused);
      }),
    );
};
