import { useIsFocused, useNavigation, usePreventRemove } from '@react-navigation/native';
import { useRef } from 'react';
import { askToConfirm } from '@/platform/askToConfirm';

type Guard = {
  title: string;
  message: string;
  confirmText: string;
  cancelText?: string;
  disabled?: boolean;
};

/** How a person leaves a screen. Whatever else removes it is the app itself moving on. */
const waysBack = ['GO_BACK', 'POP', 'POP_TO', 'POP_TO_TOP'];

/** Asks before the screen is left backwards, while it is in front. */
export const usePreventBack = ({ title, message, confirmText, cancelText, disabled = false }: Guard) => {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  const isLifted = useRef(false);

  usePreventRemove(isFocused && !disabled, async ({ data: { action } }) => {
    const mayLeave =
      isLifted.current ||
      !waysBack.includes(action.type) ||
      (await askToConfirm({
        title,
        message,
        confirm: confirmText,
        cancel: cancelText,
        isDestructive: true,
      }));
    if (mayLeave) navigation.dispatch(action);
  });

  return {
    /** For a screen that is about to leave by itself. Lasts as long as the screen. */
    disablePreventBack: () => {
      isLifted.current = true;
    },
  };
};
