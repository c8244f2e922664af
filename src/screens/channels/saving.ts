import { useNavigation } from '@react-navigation/native';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { showAlert } from '@/platform/showAlert';
import { useNavigationMethods } from '@/routing/useNavigationMethods';

export const alertFailure = (title: string, error: unknown) =>
  showAlert(title, getFirstApiErrorBody(error)?.message || 'Please try again later');

/** Runs one save at a time, and closes the screen when `save` resolves to true. */
export const useSaveAndClose = (save: () => Promise<boolean>, onError: (error: unknown) => void) => {
  const navigation = useNavigation();
  const { afterWork } = useNavigationMethods();
  const closeAfterSave = async () => {
    if (!(await save()) || !navigation.isFocused()) return false;
    // The user may still leave first, and then another screen is on top.
    afterWork(({ pop }) => navigation.isFocused() && pop());
    return true;
  };
  return useAsyncAction(closeAfterSave, { onError, staysBusyIf: isClosing => isClosing });
};
