import { useIsFocused, useNavigation, usePreventRemove } from '@react-navigation/native';

/** How a person leaves a screen. Whatever else removes it is the app itself moving on. */
const waysBack = ['GO_BACK', 'POP', 'POP_TO', 'POP_TO_TOP'];

type MayLeave = () => boolean | Promise<boolean>;

/** While there is somebody to ask, the screen in front is left backwards only with their consent. */
export const useBackGuard = (mayLeave: MayLeave | undefined) => {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  usePreventRemove(isFocused && !!mayLeave, async ({ data: { action } }) => {
    if (!waysBack.includes(action.type) || !mayLeave || (await mayLeave())) navigation.dispatch(action);
  });
};
