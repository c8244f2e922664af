import { StackActions, useNavigation } from '@react-navigation/native';
import { useOnMount } from '@/utilities/hooks';

/** Replaces this very route, even if another screen has been opened over it meanwhile. */
export const ReplaceWithNotFound = () => {
  const navigation = useNavigation();
  useOnMount(() =>
    navigation.dispatch(state => ({ ...StackActions.replace('NotFound', {}), target: state.key })),
  );
  return null;
};
