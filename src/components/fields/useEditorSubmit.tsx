import { useNavigation } from '@react-navigation/native';
import { type ComponentProps, useLayoutEffect } from 'react';
import { HeaderRightSubmit } from '@/components/buttons/HeaderRightSubmit';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import type { NavigationActions } from '@/routing/navigationActions';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useLatest } from '@/utilities/hooks';

/** Puts a submit button in the right slot of the screen's header. */
export const useHeaderSubmit = ({
  onPress,
  disabled,
  loading,
  actionTextOverload,
}: Omit<ComponentProps<typeof HeaderRightSubmit>, 'style'>) => {
  const navigation = useNavigation();
  const latestOnPress = useLatest(onPress);
  useLayoutEffect(() => {
    const props = { disabled, loading, actionTextOverload, onPress: () => latestOnPress.current() };
    navigation.setOptions({ headerRight: () => <HeaderRightSubmit {...props} /> });
    return () => navigation.setOptions({ headerRight: undefined });
  }, [navigation, latestOnPress, disabled, loading, actionTextOverload]);
};

type Editor = {
  canSave: boolean;
  save: () => Promise<unknown>;
  /** How long to wait after saving, in milliseconds, so that the screen beneath has refetched when it shows. */
  settleTime?: number;
  /** The toast after saving. */
  success: string;
  /** The toast after a failure. */
  failure: string;
  onSaved?: () => void;
  /** Goes back one screen by default. */
  leave?: (actions: NavigationActions) => void;
};

const goBack = ({ pop }: NavigationActions) => pop();

/** Saves an editor from its header. A success leaves the screen; a failure keeps it and what was typed. */
export const useEditorSubmit = (editor: Editor) => {
  const toast = useRootToast();
  const reportFailure = useFailureToast(editor.failure, { placement: 'bottom' });
  const navigateAfterWork = useNavigateAfterWork();
  const { run, isBusy } = useAsyncAction(
    async () => {
      await editor.save();
      await new Promise(resolve => setTimeout(resolve, editor.settleTime));
      toast.show(editor.success);
      editor.onSaved?.();
      return navigateAfterWork(editor.leave ?? goBack);
    },
    {
      // The button can still be pressed while the screen slides away.
      staysBusyIf: hasLeft => hasLeft,
      onError: reportFailure,
    },
  );
  useHeaderSubmit({
    onPress: run,
    disabled: !editor.canSave,
    loading: isBusy,
  });
  return { isSaving: isBusy };
};
