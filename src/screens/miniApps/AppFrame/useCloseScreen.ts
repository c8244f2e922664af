import { StackActions, useNavigation, useRoute } from '@react-navigation/native';
import { useUnmediatedNavigation } from '@/routing/useNavigationMethods';

/**
 * Closes this screen and no other, however often it is called. It skips the navigation debounce, which would drop a
 * close that comes right after the opening.
 */
export const useCloseScreen = () => {
  const navigation = useNavigation();
  const { key } = useRoute();
  const { pop } = useUnmediatedNavigation();
  return () => {
    const stack = navigation.getState();
    if (stack?.routes.at(-1)?.key === key) pop();
    else if (stack?.routes.some(route => route.key === key))
      navigation.dispatch({ ...StackActions.pop(), source: key, target: stack.key });
  };
};
