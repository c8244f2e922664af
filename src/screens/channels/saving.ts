import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { showAlert } from '@/platform/showAlert';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';

export const alertFailure = (title: string, error: unknown) =>
  showAlert(title, getFirstApiErrorBody(error)?.message || 'Please try again later');

/** Runs one save at a time, and closes the screen when `save` resolves to true. */
export const useSaveAndClose = (save: () => Promise<boolean>, onError: (error: unknown) => void) => {
  const navigateAfterWork = useNavigateAfterWork();
  const closeAfterSave = async () => (await save()) && navigateAfterWork(({ pop }) => pop());
  return useAsyncAction(closeAfterSave, { onError, staysBusyIf: isClosing => isClosing });
};
