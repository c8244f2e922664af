import { useIsFocused, useNavigation, usePreventRemove } from '@react-navigation/native';

/** The user's back actions; a browser going back by several screens resets. Any other removal is the app navigating. */
const backActions = ['GO_BACK', 'POP', 'POP_TO', 'POP_TO_TOP', 'RESET'];

type MayLeave = () => boolean | Promise<boolean>;

/** While `mayLeave` is set, going back from the focused screen requires its approval. */
export const useBackGuard = (mayLeave: MayLeave | undefined) => {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  usePreventRemove(isFocused && !!mayLeave, async ({ data: { action } }) => {
    if (!backActions.includes(action.type) || !mayLeave || (await mayLeave())) navigation.dispatch(action);
  });
};
