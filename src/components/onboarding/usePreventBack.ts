import { StackActions, useNavigation } from '@react-navigation/native';
import { useRef } from 'react';
import { askToChoose } from '@/platform/askToChoose';
import { useBackGuard } from './useBackGuard';

type Question = {
  title: string;
  message: string;
  confirmText: string;
  cancelText?: string;
  disabled?: boolean;
};

/**
 * Confirms before going back from the focused screen, then pops to the top of the stack: the previous screen
 * may be a completed step that can't be repeated.
 */
export const usePreventBack = ({
  title,
  message,
  confirmText,
  cancelText = 'Cancel',
  disabled = false,
}: Question) => {
  const navigation = useNavigation();
  const isGuardDisabled = useRef(false);
  const isAsking = useRef(false);

  const ask = async () => {
    if (isGuardDisabled.current || isAsking.current) return isGuardDisabled.current;
    isAsking.current = true;
    const choices = {
      leave: { text: confirmText, style: 'destructive' },
      stay: { text: cancelText, style: 'cancel', isPreferred: true },
    } as const;
    const answer = await askToChoose({ title, message, choices });
    isAsking.current = false;
    if (answer === 'leave') {
      isGuardDisabled.current = true;
      navigation.dispatch(StackActions.popToTop());
    }
    return false;
  };
  useBackGuard(disabled ? undefined : ask);

  return {
    /** Call before the screen navigates away itself. Stays in effect until it unmounts. */
    disablePreventBack: () => {
      isGuardDisabled.current = true;
    },
  };
};
